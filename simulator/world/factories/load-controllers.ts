/*
 * Decides when loads run and how hard: relays, heat pump, heating element, room heating and
 * charging stations. A rule turns an entry's properties and the current channel readings into a
 * level, such as 0 to 3 for the heating element. Channels and outputs ask for that level through
 * levelOf, which prefers the one already stored in the situation's flows, so displayed state,
 * relays and power agree. Entries without a level of their own hand out orders instead, keyed by
 * the id of the device that shall obey. The rules keep no memory: the same settings, time and
 * readings give the same level.
 */
import type { JsonObject } from '../../json.ts';
import { localTime } from '../../physics/calendar.ts';
import type { Load, Moment } from '../../physics/load.ts';
import { priceAt } from '../../physics/price.ts';
import { ripple, seedOf } from '../../physics/ripple.ts';
import { type Channels, choice, flag, measured, type Situation, stopwatch } from '../channels.ts';
import { CHARGE_STATES, NATURE } from '../natures.ts';
import { type Factory, GRID_METER, list, number, numberIn, oneOf, outputIn, STORAGE, text, textIn, yesOrNo } from './factory.ts';

/**
 * Entries that spread relay() need this property or another one with the id outputChannelAddress,
 * because relay() looks up its output without naming a property.
 */
const OUTPUT = text('outputChannelAddress', 'Ausgang', 'io0/Relay1');
const CONTROLLER = [NATURE.controller];
const MODE = oneOf('mode', 'Modus', 'AUTOMATIC', 'MANUAL_ON', 'MANUAL_OFF');
const SWITCHING_TIME = number('minimumSwitchingTime', 'Kürzeste Schaltzeit [s]', 60);

/**
 * Counts while the output itself is on, not while this controller's own rule holds. The address
 * comes from the properties, so pointing the controller at another relay changes what is counted.
 */
const ACTIVE_TIME: Channels = {
  CumulatedActiveTime: stopwatch('Einschaltdauer', ({ properties, isSwitchedOn }) => isSwitchedOn(outputIn(properties))),
};

/**
 * Positive while the site buys and negative while it sells. Rules that wait for a surplus
 * therefore negate it before they compare.
 */
const GRID = '_sum/GridActivePower';

/** Where the load is a part of the site's flows, it runs at the level that they were reckoned with. */
function levelOf(load: Load, situation: Situation): number {
  // Level 0 is a valid stored level, so this has to be ?? and not ||. With || a load that was
  // reckoned as off would be decided again, from readings that already include its effect on the
  // grid.
  return situation.flows.levels[situation.id] ?? load.levelAt(situation);
}

/** A controller with one output. */
function relay(isOn: (moment: Moment) => boolean): Pick<Factory, 'channels' | 'load' | 'switchesOn'> {
  // The condition becomes level 0 or 1, and shares holds one entry for each of the two: nothing
  // when off, the full load when on.
  const load: Load = { levelAt: moment => Number(isOn(moment)), shares: [0, 1] };
  // The output follows levelOf and not isOn, so the relay cannot contradict the level that the
  // flows were reckoned with.
  return { channels: ACTIVE_TIME, load, switchesOn: situation => when(levelOf(load, situation) === 1, outputIn(situation.properties)) };
}

/** Signs count: more is sold than a negative threshold says while the grid's power is below it. */
function isAbove({ properties, read }: Moment): boolean {
  // A channel without a value counts as 0. With a threshold of -3000 on the grid's power, selling
  // 4000 W reads -4000, which is not above it, so the result is false; an entry that shall switch
  // on at that surplus has to invert it. A value equal to the threshold is not above it either.
  return Number(read(textIn(properties, 'inputChannelAddress')) ?? 0) > numberIn(properties, 'threshold');
}

/** Between its two thresholds a real output stays as it is. Here the middle decides: no value depends on what was before. */
function isBelowMiddle({ properties, read }: Moment): boolean {
  // Thresholds of 20 and 80 give a middle of 50. A reading of 49 is below it; 50 is not, so at
  // exactly 50 the CHP entry is off while the entry with two thresholds, which negates this
  // result, is on.
  const middle = (numberIn(properties, 'lowThreshold') + numberIn(properties, 'highThreshold')) / 2;
  return Number(read(textIn(properties, 'inputChannelAddress')) ?? 0) < middle;
}

/**
 * Gives a list in both cases, so that callers can return it as it is or spread several results
 * into one list of outputs.
 */
function when(condition: boolean, ...addresses: string[]): string[] {
  return condition ? addresses : [];
}

/**
 * One test serves two vocabularies: ON and MANUAL_ON both end in ON, while OFF and MANUAL_OFF do
 * not. A new mode whose name ends in ON would switch the output on. The automatic rule is passed
 * as a function, so it reads its channels only in automatic mode.
 */
function byMode(properties: JsonObject, automatic: () => boolean): boolean {
  const mode = textIn(properties, 'mode');
  return mode === 'AUTOMATIC' ? automatic() : mode.endsWith('ON');
}

/**
 * The numbers 0 to 3 are also the levels of the load and the positions in its four shares, and
 * switchesOn compares them by size. Renumbering a state means changing all of these together.
 */
const HEAT_PUMP_STATES = { Undefined: -1, Lock: 0, Regular: 1, Recommendation: 2, 'Force on': 3 };
const HEAT_PUMP_MANUAL: Record<string, number> = { LOCK: 0, REGULAR: 1, RECOMMENDATION: 2, FORCE_ON: 3 };

/**
 * The order of the tests is the priority: lock, then force on, then recommendation, otherwise
 * regular. With the default settings, selling 6000 W at 95 % charge gives force on. The same
 * surplus at 80 % fails the charge test and falls through to the recommendation, which looks at
 * the surplus alone. Selling 2000 W leaves the regular state.
 */
function chooseHeatPumpState({ properties, read }: Moment): number {
  if (properties['mode'] === 'MANUAL') {
    // A manual state that is not in the table becomes -1, for which switchesOn closes neither
    // relay.
    return HEAT_PUMP_MANUAL[textIn(properties, 'manualState')] ?? HEAT_PUMP_STATES.Undefined;
  }
  // A missing charge counts as an empty storage, which favours the lock and holds back force on.
  const charge = Number(read('_sum/EssSoc') ?? 0);
  const grid = Number(read(GRID));
  // Builds the property's id from the rule's name: ForceOn looks up automaticForceOnCtrlEnabled.
  // The ids in the factory entry and the names passed here have to match, or the rule counts as
  // disabled.
  const isOn = (rule: string) => Boolean(properties[`automatic${rule}CtrlEnabled`]);
  // Both conditions have to hold: a high purchase alone does not lock the heat pump while the
  // storage still has enough charge.
  if (isOn('Lock') && grid > numberIn(properties, 'automaticLockGridBuyPower') && charge < numberIn(properties, 'automaticLockSoc')) {
    return HEAT_PUMP_STATES.Lock;
  }
  // The surplus has to exceed its limit, while the charge only has to reach its own: 90 % is
  // enough for a limit of 90.
  if (
    isOn('ForceOn') &&
    -grid > numberIn(properties, 'automaticForceOnSurplusPower') &&
    charge >= numberIn(properties, 'automaticForceOnSoc')
  ) {
    return HEAT_PUMP_STATES['Force on'];
  }
  return isOn('Recommendation') && -grid > numberIn(properties, 'automaticRecommendationSurplusPower')
    ? HEAT_PUMP_STATES.Recommendation
    : HEAT_PUMP_STATES.Regular;
}

/**
 * One share for each state from lock to force on. Even the regular state draws a quarter of the
 * full power.
 */
const HEAT_PUMP: Load = { levelAt: chooseHeatPumpState, shares: [0, 0.25, 0.6, 1] };
/**
 * The state channel, the four stopwatches and the outputs share this function, so they report one
 * and the same state.
 */
const heatPumpState = (situation: Situation) => levelOf(HEAT_PUMP, situation);

/**
 * Surplus in W that each further phase needs before it is switched on automatically.
 */
const HEATING_LEVEL_POWER = 2_000;

/** How many of its three phases a heating element uses. */
function chooseHeatingLevel({ properties, read, now }: Moment): number {
  // LEVEL_2 becomes 2. The configured level serves manual operation and also the forced minimum
  // time, so it is worked out before the mode is looked at.
  const manual = Number(textIn(properties, 'defaultLevel').replace('LEVEL_', ''));
  if (properties['mode'] !== 'AUTOMATIC') {
    return properties['mode'] === 'MANUAL_ON' ? manual : 0;
  }
  // Selling 4500 W gives 2.25 and thus two phases; 9000 W gives 4, capped at 3. Buying 1000 W
  // gives -1 after rounding down, raised to 0. Inside the forced window the surplus does not
  // matter and the configured level applies.
  return isHeatingForced({ properties, now }) ? manual : Math.max(0, Math.min(3, Math.floor(-Number(read(GRID)) / HEATING_LEVEL_POWER)));
}

const HEATING_ELEMENT: Load = { levelAt: chooseHeatingLevel, shares: [0, 1 / 3, 2 / 3, 1] };
const heatingLevel = (situation: Situation) => levelOf(HEATING_ELEMENT, situation);

/** Seconds of the day at which the element has to start to reach its minimum time before the end. */
function forcedStart(properties: JsonObject): number {
  // An end of 17:00 and a minimum of one hour give 16 * 3600 = 57600. A time without minutes
  // counts as the full hour. A minimum longer than the hours since midnight gives a negative
  // start, so the window is already open at midnight.
  const [hours, minutes] = textIn(properties, 'endTime').split(':').map(Number);
  return (hours - numberIn(properties, 'minTime')) * 3600 + (minutes || 0) * 60;
}

/**
 * Asks only for properties and time, so it accepts a Moment while the level is chosen as well as a
 * Situation when the status is shown.
 */
function isHeatingForced({ properties, now }: Pick<Moment, 'properties' | 'now'>): boolean {
  const second = localTime(now).hour * 3600;
  const start = forcedStart(properties);
  // The start belongs to the window and the end does not: with the defaults it runs from 57600 up
  // to but not including 61200. Manual modes and the work mode NONE never force the element.
  return (
    properties['mode'] === 'AUTOMATIC' &&
    properties['workMode'] === 'TIME' &&
    second >= start &&
    second < start + numberIn(properties, 'minTime') * 3600
  );
}

/**
 * Their order decides which phases run at lower levels, because switchesOn takes as many from the
 * front as the level says.
 */
const HEATING_OUTPUTS = ['outputChannelPhaseL1', 'outputChannelPhaseL2', 'outputChannelPhaseL3'];

/**
 * The position is the number that evseMode returns, so reordering the names changes its results.
 */
const EVSE_MODES = ['ZERO', 'MINIMUM', 'SURPLUS', 'FORCE'];

/** What an EVSE controller plans for a quarter of an hour: fast charging while energy is cheap. */
export function evseMode(properties: JsonObject, time: number): number {
  // An unknown mode is not found, gives -1 and is raised to 0, which is ZERO.
  const mode = Math.max(0, EVSE_MODES.indexOf(textIn(properties, 'mode')));
  // Only SURPLUS reacts to the price: below 210 it is raised to FORCE, at exactly 210 it stays.
  // The other modes hold at any price.
  return mode === 2 && priceAt(time) < 210 ? 3 : mode;
}

/** Tenths of a degree that wander slowly around a target. */
function temperature(text: string, target: number, swing: number) {
  // The seed joins the controller's id and the label, so that floor and room, and two controllers
  // of this kind, do not share a seed. Changing a label therefore also changes the curve.
  return measured('dezidegree C', text, ({ id, now }) => Math.round(target + swing * ripple(seedOf(id + text), now, 3_600_000)));
}

function stationsOf({ properties }: Situation): string[] {
  // Without configured stations the list is empty; the cluster's sums are then 0 and its status is
  // -1.
  return (properties['evcs.ids'] ?? []) as string[];
}

/** Charging stations that share what the site has. */
const CLUSTER: Omit<Factory, 'name'> = {
  natures: [NATURE.station, NATURE.stationCluster],
  properties: [
    list('evcs.ids', 'Ladestationen, die wichtigste zuerst'),
    number('powerLimit', 'Anschlussleistung [W]', 22_000),
    STORAGE,
    GRID_METER,
  ],
  channels: {
    ChargePower: measured('W', 'Ladeleistung', situation =>
      stationsOf(situation).reduce((sum, id) => sum + Number(situation.read(`${id}/ChargePower`) ?? 0), 0),
    ),
    Status: choice('Ladestatus', CHARGE_STATES, situation =>
      Math.max(-1, ...stationsOf(situation).map(id => Number(situation.read(`${id}/Status`) ?? -1))),
    ),
    EnergySession: measured('Wh', 'Energie seit Ladebeginn', situation =>
      stationsOf(situation).reduce((sum, id) => sum + Number(situation.read(`${id}/EnergySession`) ?? 0), 0),
    ),
    MaximumHardwarePower: measured('W', 'Größte Ladeleistung', ({ properties }) => numberIn(properties, 'powerLimit')),
  },
};

/** Controllers that decide when loads run. */
export const LOAD_CONTROLLERS: Record<string, Factory> = {
  'Controller.Evcs': {
    name: 'Laderegelung',
    natures: CONTROLLER,
    properties: [
      text('evcs.id', 'Ladestation', 'evcs0'),
      yesOrNo('enabledCharging', 'Laden erlaubt', true),
      oneOf('chargeMode', 'Lademodus', 'FORCE_CHARGE', 'EXCESS_POWER'),
      number('forceChargeMinPower', 'Ladeleistung je Phase [W]', 3680),
      number('defaultChargeMinPower', 'Mindestleistung [W]', 0),
      oneOf('priority', 'Vorrang', 'CAR', 'STORAGE'),
      number('energySessionLimit', 'Energiegrenze je Ladung [Wh]', 0),
    ],
    channels: { AwaitingHysteresis: flag('Wartet auf die Schaltzeit', () => false) },
    // The order is keyed by the station's id, not the controller's. It carries either a power per
    // phase or a rule for surplus, never both: with the default 3680, FORCE_CHARGE sends perPhase
    // 3680 and no fromSurplus. Only an explicit false stops charging; a missing setting does not.
    steers: properties => ({
      [textIn(properties, 'evcs.id')]: {
        isOff: properties['enabledCharging'] === false,
        energyLimit: numberIn(properties, 'energySessionLimit'),
        ...(properties['chargeMode'] === 'FORCE_CHARGE'
          ? { perPhase: numberIn(properties, 'forceChargeMinPower') }
          : {
              fromSurplus: { minimum: numberIn(properties, 'defaultChargeMinPower'), isStorageFirst: properties['priority'] === 'STORAGE' },
            }),
      },
    }),
  },
  'Evcs.Cluster.PeakShaving': { name: 'Ladepark mit Lastspitzenkappung', ...CLUSTER },
  'Evcs.Cluster.SelfConsumption': { name: 'Ladepark mit Eigenverbrauch', ...CLUSTER },
  'Evse.Controller.Single': {
    name: 'Ladepunkt-Regelung',
    natures: CONTROLLER,
    properties: [oneOf('mode', 'Modus', 'SURPLUS', 'ZERO', 'MINIMUM', 'FORCE')],
  },
  'Evse.Controller.Cluster': {
    name: 'Regelung mehrerer Ladepunkte',
    natures: CONTROLLER,
    properties: [list('controllers.ids', 'Regelungen')],
  },
  'Controller.Io.FixDigitalOutput': {
    name: 'Fester Ausgang',
    natures: CONTROLLER,
    properties: [OUTPUT, yesOrNo('isOn', 'Eingeschaltet', false)],
    ...relay(({ properties }) => Boolean(properties['isOn'])),
  },
  'Controller.IO.ChannelSingleThreshold': {
    name: 'Schwellwertsteuerung',
    natures: CONTROLLER,
    properties: [
      oneOf('mode', 'Modus', 'AUTOMATIC', 'ON', 'OFF'),
      text('inputChannelAddress', 'Eingang', '_sum/EssSoc'),
      list('outputChannelAddress', 'Ausgänge', ['io0/Relay2']),
      number('threshold', 'Schwelle', 70),
      number('switchedLoadPower', 'Geschaltete Last [W]', 1000),
      SWITCHING_TIME,
      yesOrNo('invert', 'Umgekehrt', false),
    ],
    ...relay(moment => byMode(moment.properties, () => isAbove(moment) !== Boolean(moment.properties['invert']))),
  },
  'Controller.ChannelThreshold': {
    name: 'Schwellwertsteuerung mit zwei Schwellen',
    natures: [NATURE.controller, NATURE.thresholdController],
    properties: [
      OUTPUT,
      text('inputChannelAddress', 'Eingang', '_sum/EssSoc'),
      number('lowThreshold', 'Untere Schwelle', 50),
      number('highThreshold', 'Obere Schwelle', 90),
    ],
    ...relay(moment => !isBelowMiddle(moment)),
  },
  'Controller.CHP.SoC': {
    name: 'Blockheizkraftwerk nach Ladezustand',
    natures: CONTROLLER,
    properties: [
      MODE,
      OUTPUT,
      text('inputChannelAddress', 'Eingang', '_sum/EssSoc'),
      number('lowThreshold', 'Einschalten unter [%]', 20),
      number('highThreshold', 'Ausschalten über [%]', 80),
    ],
    ...relay(moment => byMode(moment.properties, () => isBelowMiddle(moment))),
  },
  'Controller.IO.HeatingElement': {
    name: 'Heizstab',
    natures: CONTROLLER,
    properties: [
      MODE,
      ...HEATING_OUTPUTS.map((id, index) => text(id, `Ausgang L${index + 1}`, `io0/Relay${index + 4}`)),
      oneOf('workMode', 'Mindestlaufzeit', 'TIME', 'NONE'),
      oneOf('defaultLevel', 'Stufe', 'LEVEL_1', 'LEVEL_2', 'LEVEL_3'),
      text('endTime', 'Ende', '17:00'),
      number('minTime', 'Mindestlaufzeit [h]', 1),
      number('minKwh', 'Mindestenergie [kWh]', 4),
    ],
    channels: {
      Level: measured('', 'Stufe', heatingLevel),
      Status: choice('Zustand', { Undefined: -1, Inactive: 0, Active: 1, 'Active forced': 2 }, situation =>
        heatingLevel(situation) === 0 ? 0 : isHeatingForced(situation) ? 2 : 1,
      ),
      ForceStartAtSecondsOfDay: measured('s', 'Spätester Beginn', ({ properties }) => forcedStart(properties)),
      ...Object.fromEntries(
        [1, 2, 3].map(level => [
          `Level${level}CumulatedTime`,
          stopwatch(`Dauer der Stufe ${level}`, situation => heatingLevel(situation) === level),
        ]),
      ),
    },
    load: HEATING_ELEMENT,
    // Level 2 takes the first two names, by default io0/Relay4 and io0/Relay5; level 0 takes none.
    switchesOn: situation => HEATING_OUTPUTS.slice(0, heatingLevel(situation)).map(name => outputIn(situation.properties, name)),
  },
  'Controller.IO.Heating.Room': {
    name: 'Raumheizung',
    natures: [NATURE.controller, NATURE.meter],
    properties: [
      oneOf('mode', 'Modus', 'AUTOMATIC', 'OFF', 'MANUAL_LOW', 'MANUAL_HIGH'),
      text('schedule', 'Zeitplan', 'Mo-Fr 06:00-22:00'),
    ],
    channels: {
      FloorActual: temperature('Bodentemperatur', 262, 12),
      FloorTarget: measured('dezidegree C', 'Gewünschte Bodentemperatur', ({ properties }) =>
        properties['mode'] === 'MANUAL_HIGH' ? 290 : 265,
      ),
      AmbientActual: temperature('Raumtemperatur', 212, 8),
      AmbientTarget: measured('dezidegree C', 'Gewünschte Raumtemperatur', ({ properties }) =>
        properties['mode'] === 'MANUAL_LOW' ? 180 : 215,
      ),
    },
    // The room heating is itself a consumer, so it addresses the order to its own id. Only
    // MANUAL_LOW sets a limit; the other modes leave it undefined.
    steers: ({ mode }, id) => ({ [id]: { isOff: mode === 'OFF', limit: mode === 'MANUAL_LOW' ? 300 : undefined } }),
  },
  'Controller.Io.HeatPump.SgReady': {
    name: 'Wärmepumpe „SG-Ready“',
    natures: CONTROLLER,
    properties: [
      oneOf('mode', 'Modus', 'AUTOMATIC', 'MANUAL'),
      oneOf('manualState', 'Zustand von Hand', 'REGULAR', 'LOCK', 'RECOMMENDATION', 'FORCE_ON'),
      text('outputLock', 'Ausgang „Sperre“', 'io0/Relay7'),
      text('outputRecommendation', 'Ausgang „Empfehlung“', 'io0/Relay8'),
      yesOrNo('automaticForceOnCtrlEnabled', 'Einschaltbefehl', true),
      number('automaticForceOnSoc', 'Einschaltbefehl ab [%]', 90),
      number('automaticForceOnSurplusPower', 'Einschaltbefehl ab Einspeisung [W]', 5000),
      yesOrNo('automaticLockCtrlEnabled', 'Sperre', false),
      number('automaticLockGridBuyPower', 'Sperre ab Bezug [W]', 5000),
      number('automaticLockSoc', 'Sperre unter [%]', 20),
      yesOrNo('automaticRecommendationCtrlEnabled', 'Einschaltempfehlung', true),
      number('automaticRecommendationSurplusPower', 'Einschaltempfehlung ab Einspeisung [W]', 3000),
      SWITCHING_TIME,
    ],
    channels: {
      Status: choice('Zustand', HEAT_PUMP_STATES, heatPumpState),
      LockStateTime: stopwatch('Dauer der Sperre', situation => heatPumpState(situation) === 0),
      RegularStateTime: stopwatch('Dauer des Normalbetriebs', situation => heatPumpState(situation) === 1),
      RecommendationStateTime: stopwatch('Dauer der Einschaltempfehlung', situation => heatPumpState(situation) === 2),
      ForceOnStateTime: stopwatch('Dauer des Einschaltbefehls', situation => heatPumpState(situation) === 3),
    },
    load: HEAT_PUMP,
    switchesOn: situation => {
      const state = heatPumpState(situation);
      // Two relays express four states: lock closes only the first, regular none, recommendation
      // only the second, and force on both.
      return [
        ...when(state === 0 || state === 3, outputIn(situation.properties, 'outputLock')),
        ...when(state >= 2, outputIn(situation.properties, 'outputRecommendation')),
      ];
    },
  },
};
