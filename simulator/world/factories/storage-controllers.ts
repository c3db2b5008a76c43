import { atMinuteOfDay, HOUR, localTime, MINUTE } from '../../physics/calendar.ts';
import { priceAt } from '../../physics/price.ts';
import { type Channels, choice, flag, measured, type Situation, stopwatch } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { type Factory, GRID_METER, list, number, numberIn, oneOf, STORAGE, text, textIn, yesOrNo } from './factory.ts';

const PEAK_LIMITS = [number('peakShavingPower', 'Entladung über [W]', 7000), number('rechargePower', 'Beladung unter [W]', 4000)];
const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

const TARIFF_STATES = { 'Delay discharge': 0, Balancing: 1, 'Charge grid': 3 };

/** Dear hours are ahead: keep the energy for them. Cheap ones are here: take what is allowed. */
export function tariffState(properties: Situation['properties'], time: number): number {
  if (properties['mode'] === 'OFF') {
    return TARIFF_STATES.Balancing;
  }
  const price = priceAt(time);
  if (price < 200 && properties['controlMode'] === 'CHARGE_CONSUMPTION') {
    return TARIFF_STATES['Charge grid'];
  }
  return price < 270 && priceAt(time + 4 * HOUR) > price + 60 ? TARIFF_STATES['Delay discharge'] : TARIFF_STATES.Balancing;
}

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
function targetMinute({ properties }: Situation): number {
  const [hours, minutes] = textIn(properties, 'manualTargetTime').split(':').map(Number);
  const byRisk: Record<string, number> = { LOW: 14 * 60, MEDIUM: 15 * 60, HIGH: 16 * 60 };
  return properties['mode'] === 'MANUAL' ? hours * 60 + (minutes || 0) : (byRisk[textIn(properties, 'delayChargeRiskLevel')] ?? 15 * 60);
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
const CHARGE_BEGINS_MINUTE = 8 * 60;

function delayState(situation: Situation): number {
  const minute = localTime(situation.now).hour * 60;
  if (situation.properties['mode'] === 'OFF') {
    return DELAY_STATES.Disabled;
  }
  if (minute < CHARGE_BEGINS_MINUTE) {
    return DELAY_STATES['Not started'];
  }
  if (minute >= targetMinute(situation)) {
    return DELAY_STATES['No remaining time'];
  }
  return situation.flows.charge[textIn(situation.properties, 'ess.id')] > 98
    ? DELAY_STATES['No remaining capacity']
    : DELAY_STATES['Active limit'];
}

/** What keeps the storage just long enough from being full, W. */
function chargeLimit(situation: Situation): number | null {
  const storage = situation.devices.find(({ id }) => id === situation.properties['ess.id']);
  if (!storage?.capacity || delayState(situation) !== DELAY_STATES['Active limit']) {
    return null;
  }
  const missing = storage.capacity * (1 - situation.flows.charge[storage.id] / 100);
  const hours = (targetMinute(situation) - localTime(situation.now).hour * 60) / 60;
  return Math.round(Math.min(storage.power, missing / Math.max(hours, 0.25)));
}

/** What the storage has to take so that the site does not sell more than it may, W. */
function leastCharge({ properties, flows }: Situation): number {
  const surplus = flows.productionAc + flows.productionDc - flows.consumption;
  return properties['sellToGridLimitEnabled'] ? Math.max(0, surplus - numberIn(properties, 'maximumSellToGridPower')) : 0;
}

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
    ({ now }) => Math.round(atMinuteOfDay(now, CHARGE_BEGINS_MINUTE) / 1000),
    'LONG',
  ),
  DelayChargeTime: stopwatch('Dauer der Ladeverzögerung', situation => delayState(situation) === DELAY_STATES['Active limit']),
  AvoidLowChargingTime: stopwatch(
    'Dauer der vermiedenen Schwachlast',
    situation => delayState(situation) === DELAY_STATES['Avoid low charging'],
  ),
  SellToGridLimitTime: stopwatch('Dauer der Einspeisebegrenzung', situation => leastCharge(situation) > 0),
};

const SET_POINTS = [
  'ActivePowerEquals',
  'ReactivePowerEquals',
  'ActivePowerLessOrEquals',
  'ReactivePowerLessOrEquals',
  'ActivePowerGreaterOrEquals',
  'ReactivePowerGreaterOrEquals',
];

/** Somebody outside, an energy trader say, gives orders during the morning. */
function isOverridden({ now }: Situation): boolean {
  const { hour } = localTime(now);
  return hour >= 9 && hour < 12;
}

const MODBUS_API: Channels = {
  OverrideStatus: choice('Vorgabe von außen', { Active: 0, Inactive: 1, Error: 2 }, situation => (isOverridden(situation) ? 0 : 1)),
  ...Object.fromEntries(
    SET_POINTS.map((name, index) => [
      `Ess0Set${name}`,
      measured(name.startsWith('Active') ? 'W' : 'var', `Vorgabe ${name}`, situation =>
        isOverridden(situation) && (situation.properties['writeChannels'] as string[]).includes(`Ess0Set${name}`)
          ? 2000 + 500 * index
          : null,
      ),
    ]),
  ),
  CumulatedActiveTime: stopwatch('Dauer der Vorgabe', isOverridden),
  CumulatedInactiveTime: stopwatch('Dauer ohne Vorgabe', situation => !isOverridden(situation)),
};

function minuteOf(time: string): number {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + (minutes || 0);
}

function isInTimeSlot({ properties, now }: Situation): boolean {
  const { hour, weekday } = localTime(now);
  const minute = hour * 60;
  return (
    Boolean(properties[WEEKDAYS[weekday]]) &&
    minute >= minuteOf(textIn(properties, 'startTime')) &&
    minute < minuteOf(textIn(properties, 'endTime'))
  );
}

/** How far a storage is from where it shall be when batteries are added, percent. */
function distanceToTarget({ properties, flows }: Situation): number {
  return (flows.charge[textIn(properties, 'ess.id')] ?? 0) - numberIn(properties, 'targetSoc');
}

/** The grid operator asks for less on Wednesday evenings. */
function isRestricted({ now }: Situation): boolean {
  const { hour, weekday } = localTime(now);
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
  },
  'Controller.Ess.Time-Of-Use-Tariff.Discharge': {
    name: 'Zeitvariabler Stromtarif, nur Entladung',
    natures: CONTROLLER,
    properties: TARIFF_PROPERTIES,
    channels: TARIFF_CHANNELS,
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
  },
  'Controller.Ess.FixActivePower': {
    name: 'Feste Wirkleistung',
    natures: CONTROLLER,
    properties: [oneOf('mode', 'Modus', 'MANUAL_OFF', 'MANUAL_ON'), number('power', 'Leistung [W]', 2000), STORAGE],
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
  },
  'Controller.Symmetric.PeakShaving': {
    name: 'Lastspitzenkappung',
    natures: CONTROLLER,
    properties: [...PEAK_LIMITS, STORAGE, GRID_METER],
  },
  'Controller.Asymmetric.PeakShaving': {
    name: 'Phasengenaue Lastspitzenkappung',
    natures: CONTROLLER,
    properties: [...PEAK_LIMITS, STORAGE, GRID_METER],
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
        isInTimeSlot(situation) ? 3 : 1,
      ),
    },
  },
  'Controller.Api.ModbusTcp.ReadWrite': {
    name: 'Modbus/TCP-Schnittstelle, lesend und schreibend',
    natures: CONTROLLER,
    properties: [
      number('port', 'Port', 502),
      list('writeChannels', 'Beschriebene Kanäle', ['Ess0SetActivePowerEquals', 'Ess0SetActivePowerLessOrEquals']),
    ],
    channels: MODBUS_API,
  },
  'Controller.Ess.EmergencyCapacityReserve': {
    name: 'Notstromreserve',
    natures: CONTROLLER,
    properties: [yesOrNo('isReserveSocEnabled', 'Reserve einhalten', true), number('reserveSoc', 'Reserve [%]', 20), STORAGE],
    channels: {
      ActualReserveSoc: measured('%', 'Reserve', ({ properties }) =>
        properties['isReserveSocEnabled'] ? numberIn(properties, 'reserveSoc') : null,
      ),
    },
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
          const target = Date.parse(textIn(properties, 'targetTime'));
          return Number.isNaN(target) ? null : Math.round((target - 2 * HOUR - numberIn(properties, 'targetTimeBuffer') * MINUTE) / 1000);
        },
        'LONG',
      ),
    },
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
