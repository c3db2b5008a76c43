/*
 * Turns the settings of storage controllers into wishes for the storage that they name, and into
 * the channels that explain those wishes. The steers functions see only properties, so they
 * describe rules and limits; channels also get the time, the flows and the devices and work out
 * what applies at the moment. Helpers such as tariffWish, targetMinute and peaksOf translate the
 * settings for the wishes, and the first two also serve channels, so shown and steered values rest
 * on the same numbers. Tariff plans, time slots and even charging are reckoned by the physics
 * module that the wishes are written for.
 */
import type { JsonObject } from '../../json.ts';
import { atMinuteOfDay, HOUR, localTime, MINUTE } from '../../physics/calendar.ts';
import { priceAt } from '../../physics/price.ts';
import {
  CHARGE_BEGINS_MINUTE,
  evenCharge,
  isInSlot,
  isOrdered,
  plannedState,
  type StorageSteering,
  TARIFF_STATES,
  type TimeSlot,
} from '../../physics/storage-steering.ts';
import { type Channels, choice, flag, measured, type Situation, stopwatch } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { type Factory, GRID_METER, list, number, numberIn, oneOf, STORAGE, text, textIn, yesOrNo } from './factory.ts';

/**
 * Shared by the three peak shaving entries. peaksOf reads both values by these ids, so the ids
 * have to stay the same there.
 */
const PEAK_LIMITS = [number('peakShavingPower', 'Entladung über [W]', 7000), number('rechargePower', 'Beladung unter [W]', 4000)];
/**
 * Serves twice: as ids of the properties for each day, and as the order of the days in a time
 * slot. Monday has to stay first, since weekday 2 stands for Wednesday in isRestricted.
 */
const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

/** A controller's wish goes to the storage that it names. */
function steersStorage(wish: (properties: JsonObject) => StorageSteering): Factory['steers'] {
  // An unset or blank ess.id falls back to ess0, which is why this uses || and not ??. The storage
  // is named even if the wish is empty.
  return properties => ({ [textIn(properties, 'ess.id') || 'ess0']: wish(properties) });
}

/**
 * When switched off, the wish is empty instead of carrying a tariff with false, so the tariff has
 * no say at all. When on, only CHARGE_CONSUMPTION allows charging from the grid; DELAY_DISCHARGE
 * still plans, but with mayCharge false.
 */
function tariffWish(properties: JsonObject): StorageSteering {
  return properties['mode'] === 'OFF' ? {} : { tariff: { mayCharge: properties['controlMode'] === 'CHARGE_CONSUMPTION' } };
}

/**
 * Plans from the same wish that is sent to the storage, so the state for a given time cannot
 * follow other settings than the steering does. With the mode OFF the plan gets undefined as its
 * tariff.
 */
export function tariffState(properties: JsonObject, time: number): number {
  return plannedState(tariffWish(properties).tariff, time);
}

/**
 * The two stopwatches test the state's number directly: 0 for the delayed discharge and 3 for
 * charging from the grid. They have to follow if TARIFF_STATES is renumbered.
 */
const TARIFF_CHANNELS: Channels = {
  QuarterlyPrices: measured('', 'Strompreis', ({ now }) => priceAt(now), 'FLOAT'),
  StateMachine: choice('Zustand', TARIFF_STATES, ({ properties, now }) => tariffState(properties, now)),
  DelayedTime: stopwatch('Dauer der verzögerten Entladung', ({ properties, now }) => tariffState(properties, now) === 0),
  ChargedTime: stopwatch('Dauer der Beladung aus dem Netz', ({ properties, now }) => tariffState(properties, now) === 3),
};

const TARIFF_PROPERTIES = [
  oneOf('mode', 'Modus', 'AUTOMATIC', 'OFF'),
  oneOf('controlMode', 'Regelung', 'CHARGE_CONSUMPTION', 'DELAY_DISCHARGE'),
  STORAGE,
];

/** The minute of the day at which a grid-optimized charge wants the storage to be full. */
function targetMinute({ properties }: Pick<Situation, 'properties'>): number {
  // More risk means a later target and less time in reserve: LOW aims at minute 840, MEDIUM at 900
  // and HIGH at 960. An unknown level is treated as MEDIUM.
  const byRisk: Record<string, number> = { LOW: 14 * 60, MEDIUM: 15 * 60, HIGH: 16 * 60 };
  // Only MANUAL uses the entered time; 17:00 becomes 1020. In mode OFF this still returns a
  // minute, so callers that care have to check the mode themselves, as delayState and the entry's
  // steers do. It asks for properties alone because steers has nothing else to offer.
  return properties['mode'] === 'MANUAL'
    ? minuteOf(textIn(properties, 'manualTargetTime'))
    : (byRisk[textIn(properties, 'delayChargeRiskLevel')] ?? 15 * 60);
}

const DELAY_STATES = {
  Undefined: -1,
  'Active limit': 0,
  'No remaining time': 1,
  'No remaining capacity': 2,
  'Target minute not calculated': 3,
  'No feasible solution': 4,
  'No charge limit': 5,
  Disabled: 6,
  'Not started': 7,
  'Avoid low charging': 8,
};

/**
 * The first test that fits wins: switched off, too early, too late, nearly full, and only then an
 * active limit. chargeLimit relies on this order, since the active state guarantees it that the
 * target minute still lies ahead.
 */
function delayState(situation: Situation): number {
  const minute = localTime(situation.now).hour * 60;
  if (situation.properties['mode'] === 'OFF') {
    return DELAY_STATES.Disabled;
  }
  // The first minute of the charging period already counts as started.
  if (minute < CHARGE_BEGINS_MINUTE) {
    return DELAY_STATES['Not started'];
  }
  // The target minute itself is already too late, so the time left in the active state is never
  // zero.
  if (minute >= targetMinute(situation)) {
    return DELAY_STATES['No remaining time'];
  }
  // Exactly 98 % still counts as room to charge. A storage without a known charge compares as
  // false and so stays in the active state.
  return situation.flows.charge[textIn(situation.properties, 'ess.id')] > 98
    ? DELAY_STATES['No remaining capacity']
    : DELAY_STATES['Active limit'];
}

/** What keeps the storage just long enough from being full, W. */
function chargeLimit(situation: Situation): number | null {
  const storage = situation.devices.find(({ id }) => id === situation.properties['ess.id']);
  // Null means that there is no limit to show. It covers a storage that is not found, one without
  // a capacity or with a capacity of 0, and each state other than the active limit.
  if (!storage?.capacity || delayState(situation) !== DELAY_STATES['Active limit']) {
    return null;
  }
  // The charge is in percent: a capacity of 10000 at 40 % leaves 6000 to fill.
  const missing = storage.capacity * (1 - situation.flows.charge[storage.id] / 100);
  // Spreads the missing energy over the time up to the target minute, but never asks for more than
  // the storage's own power. If evenCharge has no answer, the limit is 0.
  return Math.round(Math.min(storage.power, evenCharge(missing, targetMinute(situation), situation.now) ?? 0));
}

/** What the storage has to take so that the site does not sell more than it may, W. */
function leastCharge({ properties, flows }: Situation): number {
  // Production on both sides counts. With 9000 W AC, 2000 W DC and 1500 W of consumption the
  // surplus is 9500 W; a limit of 7000 W leaves 2500 W for the storage. If consumption is higher
  // than production the difference is negative and the result is raised to 0. A disabled limit
  // also gives 0.
  const surplus = flows.productionAc + flows.productionDc - flows.consumption;
  return properties['sellToGridLimitEnabled'] ? Math.max(0, surplus - numberIn(properties, 'maximumSellToGridPower')) : 0;
}

/**
 * Two independent limits share this table: chargeLimit keeps the storage from filling too early,
 * leastCharge keeps the site from selling too much. The state of the second is 4 when disabled, 0
 * while some charge is required and 1 otherwise. The expected start stays at the beginning of the
 * charging period until that has passed; then it moves along in steps of five minutes, so at 11:33
 * it shows 11:30 if charging may begin earlier. Times in milliseconds are divided by 1000 because
 * the channels hold seconds.
 */
const GRID_OPTIMIZED_CHARGE: Channels = {
  DelayChargeState: choice('Zustand der Ladeverzögerung', DELAY_STATES, delayState),
  SellToGridLimitState: choice(
    'Zustand der Einspeisebegrenzung',
    {
      Undefined: -1,
      'Active limit fixed': 0,
      'No limit': 1,
      'No feasible solution': 2,
      'Active limit constraint': 3,
      Disabled: 4,
      'Not started': 5,
    },
    situation => (!situation.properties['sellToGridLimitEnabled'] ? 4 : leastCharge(situation) > 0 ? 0 : 1),
  ),
  DelayChargeMaximumChargeLimit: measured('W', 'Größte Ladeleistung', chargeLimit),
  SellToGridLimitMinimumChargeLimit: measured('W', 'Kleinste Ladeleistung', leastCharge),
  TargetMinute: measured('', 'Minute des Ladeziels', targetMinute),
  TargetEpochSeconds: measured(
    's',
    'Zeitpunkt des Ladeziels',
    situation => Math.round(atMinuteOfDay(situation.now, targetMinute(situation)) / 1000),
    'LONG',
  ),
  PredictedChargeStartEpochSeconds: measured(
    's',
    'Erwarteter Beginn der Beladung',
    // It plans anew every five minutes.
    ({ now }) => Math.round(Math.max(atMinuteOfDay(now, CHARGE_BEGINS_MINUTE), now - (now % (5 * MINUTE))) / 1000),
    'LONG',
  ),
  DelayChargeTime: stopwatch('Dauer der Ladeverzögerung', situation => delayState(situation) === DELAY_STATES['Active limit']),
  AvoidLowChargingTime: stopwatch(
    'Dauer der vermiedenen Schwachlast',
    situation => delayState(situation) === DELAY_STATES['Avoid low charging'],
  ),
  SellToGridLimitTime: stopwatch('Dauer der Einspeisebegrenzung', situation => leastCharge(situation) > 0),
};

/**
 * The position decides the value that MODBUS_API shows, and the start of the name decides its
 * unit, W for Active and var for the rest. Insert new names with care, since each one shifts the
 * values behind it.
 */
const SET_POINTS = [
  'ActivePowerEquals',
  'ReactivePowerEquals',
  'ActivePowerLessOrEquals',
  'ReactivePowerLessOrEquals',
  'ActivePowerGreaterOrEquals',
  'ReactivePowerGreaterOrEquals',
];

/**
 * Power in W that the controller orders from the storage. The channel for ActivePowerEquals stands
 * first in SET_POINTS and so shows this same number.
 */
const FIRST_ORDER = 2000;

/**
 * Depends on the time alone, not on the settings. The status can therefore be active even if no
 * channel is listed as written.
 */
function isOverridden({ now }: Situation): boolean {
  return isOrdered(now);
}

/**
 * A missing list, or one that is not an array, counts as nothing written.
 */
function hasWritten(properties: JsonObject, channelId: string): boolean {
  return Array.isArray(properties['writeChannels']) && properties['writeChannels'].includes(channelId);
}

/**
 * A set point has a value only while an override is active and its full id, with the prefix
 * Ess0Set, is listed in writeChannels; otherwise it is null. By default ActivePowerEquals shows
 * 2000 at position 0 and ActivePowerLessOrEquals shows 2000 + 500 * 2 = 3000. The two stopwatches
 * complement each other, so one of the two conditions holds at any time.
 */
const MODBUS_API: Channels = {
  OverrideStatus: choice('Vorgabe von außen', { Active: 0, Inactive: 1, Error: 2 }, situation => (isOverridden(situation) ? 0 : 1)),
  ...Object.fromEntries(
    SET_POINTS.map((name, index) => [
      `Ess0Set${name}`,
      measured(name.startsWith('Active') ? 'W' : 'var', `Vorgabe ${name}`, situation =>
        isOverridden(situation) && hasWritten(situation.properties, `Ess0Set${name}`) ? FIRST_ORDER + 500 * index : null,
      ),
    ]),
  ),
  CumulatedActiveTime: stopwatch('Dauer der Vorgabe', isOverridden),
  CumulatedInactiveTime: stopwatch('Dauer ohne Vorgabe', situation => !isOverridden(situation)),
};

/**
 * Turns 17:30 into 1050. A time without minutes counts as the full hour, so 17 gives 1020.
 */
function minuteOf(time: string): number {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + (minutes || 0);
}

/**
 * The days become seven booleans from Monday to Sunday, and a day that is not set counts as
 * excluded. The default times 17:00 and 20:00 become the minutes 1020 and 1200. Both the state
 * channel and the steering build their slot here, so they agree on when it is open.
 */
function timeSlotOf(properties: JsonObject): TimeSlot {
  return {
    days: WEEKDAYS.map(day => Boolean(properties[day])),
    fromMinute: minuteOf(textIn(properties, 'startTime')),
    toMinute: minuteOf(textIn(properties, 'endTime')),
  };
}

/**
 * The lower limit comes first: recharge below it, discharge above the second. The asymmetric entry
 * passes 3 because its settings are meant for one phase, so the defaults of 4000 and 7000 W become
 * 12000 and 21000 W for the site.
 */
function peaksOf(properties: JsonObject, phases = 1): [number, number] {
  return [phases * numberIn(properties, 'rechargePower'), phases * numberIn(properties, 'peakShavingPower')];
}

/** How far a storage is from where it shall be when batteries are added, percent. */
function distanceToTarget({ properties, flows }: Situation): number {
  // Positive when the storage is too full and has to discharge, negative when it has to charge.
  // With a target of 30, a charge of 29 reports charging, 31 reports discharging and 29.5 reports
  // holding; the limits at -1 and 1 leave no gap or overlap. An unknown charge counts as 0.
  return (flows.charge[textIn(properties, 'ess.id')] ?? 0) - numberIn(properties, 'targetSoc');
}

/** The grid operator asks for less on Wednesday evenings. */
function isRestricted({ now }: Situation): boolean {
  const { hour, weekday } = localTime(now);
  // The hour is compared as a decimal number, so 18.75 is a quarter to seven. The start at 18 is
  // included and the end is not.
  return weekday === 2 && hour >= 18 && hour < 18.75;
}

const CONTROLLER = [NATURE.controller];

/** Controllers that decide what the storage does. */
export const STORAGE_CONTROLLERS: Record<string, Factory> = {
  'Controller.Ess.Time-Of-Use-Tariff': {
    name: 'Zeitvariabler Stromtarif',
    natures: CONTROLLER,
    properties: TARIFF_PROPERTIES,
    channels: TARIFF_CHANNELS,
    steers: steersStorage(tariffWish),
  },
  'Controller.Ess.Time-Of-Use-Tariff.Discharge': {
    name: 'Zeitvariabler Stromtarif, nur Entladung',
    natures: CONTROLLER,
    properties: TARIFF_PROPERTIES,
    channels: TARIFF_CHANNELS,
    steers: steersStorage(tariffWish),
  },
  'Controller.Ess.GridOptimizedCharge': {
    name: 'Netzdienliche Beladung',
    natures: CONTROLLER,
    properties: [
      oneOf('mode', 'Modus', 'AUTOMATIC', 'MANUAL', 'OFF'),
      oneOf('delayChargeRiskLevel', 'Risikobereitschaft', 'MEDIUM', 'LOW', 'HIGH'),
      text('manualTargetTime', 'Ladeziel', '17:00'),
      yesOrNo('sellToGridLimitEnabled', 'Einspeisung begrenzen', true),
      number('maximumSellToGridPower', 'Größte Einspeisung [W]', 7000),
      number('sellToGridLimitRampPercentage', 'Rampe der Begrenzung [%]', 2),
      yesOrNo('debugMode', 'Fehlersuche', false),
      STORAGE,
      GRID_METER,
    ],
    channels: GRID_OPTIMIZED_CHARGE,
    steers: steersStorage(properties => ({
      ...(properties['mode'] !== 'OFF' && { fullAtMinute: targetMinute({ properties }) }),
      ...(properties['sellToGridLimitEnabled'] === true && { sellLimit: numberIn(properties, 'maximumSellToGridPower') }),
    })),
  },
  'Controller.Ess.FixActivePower': {
    name: 'Feste Wirkleistung',
    natures: CONTROLLER,
    properties: [oneOf('mode', 'Modus', 'MANUAL_OFF', 'MANUAL_ON'), number('power', 'Leistung [W]', 2000), STORAGE],
    // Unlike steersStorage, this names no storage at all while the mode is off, and it does not
    // fall back to ess0. The power is passed on with the sign that was entered.
    steers: properties =>
      properties['mode'] === 'MANUAL_ON' ? { [textIn(properties, 'ess.id')]: { fixedPower: numberIn(properties, 'power') } } : {},
  },
  'Controller.Ess.DelayedSellToGrid': {
    name: 'Verzögerte Einspeisung',
    natures: CONTROLLER,
    properties: [
      number('sellToGridPowerLimit', 'Beladung über [W]', 6000),
      number('continuousSellToGridPower', 'Entladung unter [W]', 3000),
      STORAGE,
      GRID_METER,
    ],
    steers: steersStorage(properties => ({
      selling: [-numberIn(properties, 'sellToGridPowerLimit'), -numberIn(properties, 'continuousSellToGridPower')],
    })),
  },
  'Controller.Symmetric.PeakShaving': {
    name: 'Lastspitzenkappung',
    natures: CONTROLLER,
    properties: [...PEAK_LIMITS, STORAGE, GRID_METER],
    steers: steersStorage(properties => ({ peaks: peaksOf(properties) })),
  },
  'Controller.Asymmetric.PeakShaving': {
    name: 'Phasengenaue Lastspitzenkappung',
    natures: CONTROLLER,
    properties: [...PEAK_LIMITS, STORAGE, GRID_METER],
    steers: steersStorage(properties => ({ peaks: peaksOf(properties, 3) })),
  },
  'Controller.TimeslotPeakshaving': {
    name: 'Lastspitzenkappung im Zeitfenster',
    natures: CONTROLLER,
    properties: [
      ...PEAK_LIMITS,
      number('slowChargePower', 'Langsame Beladung [W]', -2000),
      text('slowChargeStartTime', 'Beginn der langsamen Beladung', '14:00'),
      text('startDate', 'Erster Tag', '01.01.2025'),
      text('startTime', 'Beginn', '17:00'),
      text('endDate', 'Letzter Tag', '31.12.2030'),
      text('endTime', 'Ende', '20:00'),
      ...WEEKDAYS.map((day, index) => yesOrNo(day, day, index < 5)),
      STORAGE,
      GRID_METER,
    ],
    channels: {
      StateMachine: choice('Zustand', { Undefined: -1, 'Outside the time slot': 1, 'In the time slot': 3 }, situation =>
        isInSlot(timeSlotOf(situation.properties), situation.now) ? 3 : 1,
      ),
    },
    steers: steersStorage(properties => ({
      peaksInSlot: {
        band: peaksOf(properties),
        slot: timeSlotOf(properties),
        chargeFromMinute: minuteOf(textIn(properties, 'slowChargeStartTime')),
        chargePower: numberIn(properties, 'slowChargePower'),
      },
    })),
  },
  'Controller.Api.ModbusTcp.ReadWrite': {
    name: 'Modbus/TCP-Schnittstelle, lesend und schreibend',
    natures: CONTROLLER,
    properties: [
      number('port', 'Port', 502),
      list('writeChannels', 'Beschriebene Kanäle', ['Ess0SetActivePowerEquals', 'Ess0SetActivePowerLessOrEquals']),
    ],
    channels: MODBUS_API,
    steers: steersStorage(properties => (hasWritten(properties, 'Ess0SetActivePowerEquals') ? { order: FIRST_ORDER } : {})),
  },
  'Controller.Ess.EmergencyCapacityReserve': {
    name: 'Notstromreserve',
    natures: CONTROLLER,
    properties: [yesOrNo('isReserveSocEnabled', 'Reserve einhalten', true), number('reserveSoc', 'Reserve [%]', 20), STORAGE],
    channels: {
      DebugSetActivePowerLessOrEquals: measured('W', 'Größte Entladeleistung', ({ properties, read }) =>
        properties['isReserveSocEnabled'] ? read(`${textIn(properties, 'ess.id')}/AllowedDischargePower`) : null,
      ),
      ActualReserveSoc: measured('%', 'Reserve', ({ properties }) =>
        properties['isReserveSocEnabled'] ? numberIn(properties, 'reserveSoc') : null,
      ),
    },
    // A disabled reserve sends no order, which differs from a reserve of 0. The channels above
    // follow the same switch and show null when it is off.
    steers: properties =>
      properties['isReserveSocEnabled'] ? { [textIn(properties, 'ess.id')]: { reserve: numberIn(properties, 'reserveSoc') } } : {},
  },
  'Controller.Ess.PrepareBatteryExtension': {
    name: 'Vorbereitung einer Batterieerweiterung',
    natures: CONTROLLER,
    properties: [
      yesOrNo('isRunning', 'Läuft', false),
      text('targetTime', 'Zeitpunkt', ''),
      yesOrNo('targetTimeSpecified', 'Zeitpunkt angegeben', false),
      number('targetSoc', 'Ladezustand [%]', 30),
      number('targetTimeBuffer', 'Vorlauf [min]', 30),
      STORAGE,
    ],
    channels: {
      CtrlIsBlockingEss: flag(
        'Hält den Ladezustand',
        situation => Boolean(situation.properties['isRunning']) && Math.abs(distanceToTarget(situation)) < 1,
      ),
      CtrlIsChargingEss: flag('Belädt', situation => Boolean(situation.properties['isRunning']) && distanceToTarget(situation) <= -1),
      CtrlIsDischargingEss: flag('Entlädt', situation => Boolean(situation.properties['isRunning']) && distanceToTarget(situation) >= 1),
      ExpectedStartEpochSeconds: measured(
        's',
        'Erwarteter Beginn',
        ({ properties }) => {
          // Text that is not a date gives NaN, which would otherwise run through the calculation
          // and end up as the channel's value; it is shown as null instead.
          const target = Date.parse(textIn(properties, 'targetTime'));
          // Allows two hours for the change of charge and adds the configured buffer in minutes. A
          // target at 12:00 with a buffer of 30 gives a start at 09:30.
          return Number.isNaN(target) ? null : Math.round((target - 2 * HOUR - numberIn(properties, 'targetTimeBuffer') * MINUTE) / 1000);
        },
        'LONG',
      ),
    },
    // The storage is held at the target only while isRunning is set. The target time does not
    // start anything here; it only feeds the expected start shown above.
    steers: properties =>
      properties['isRunning'] ? { [textIn(properties, 'ess.id')]: { keepAt: numberIn(properties, 'targetSoc') } } : {},
  },
  'Controller.Ess.Limiter14a': {
    name: 'Begrenzung nach § 14a EnWG',
    natures: CONTROLLER,
    properties: [STORAGE],
    channels: {
      RestrictionMode: choice('Begrenzung', { Off: 0, On: 1 }, situation => Number(isRestricted(situation))),
      CumulatedRestrictionTime: stopwatch('Dauer der Begrenzung', isRestricted),
    },
  },
  'Controller.Symmetric.Balancing': {
    name: 'Eigenverbrauchsoptimierung',
    natures: CONTROLLER,
    properties: [STORAGE, GRID_METER, number('targetGridSetpoint', 'Sollwert am Netz [W]', 0)],
  },
};
