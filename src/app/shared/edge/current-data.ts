/*
 * Turns one set of channel values into a summary of grid, storage, production, consumption and the
 * whole system. The constructor of CurrentData passes its channels to getSummary, which wraps them
 * in a reader for `_sum/` channels and gives that reader to one function per part. The system
 * figures come last, since they are worked out from the parts. A missing grid power counts as 0,
 * while storage figures stay null, and limits that are missing or zero are replaced by the
 * defaults.
 */
import { type ChannelValues, numberIn } from '@shared/type/channel-value';
import type { Value } from '@shared/type/value';
import { addSafely, divideSafely, multiplySafely, subtractSafely } from '@shared/utils/arithmetic';
import { calculateAutarchy, calculateSelfConsumption } from '@shared/utils/energy';

// Sites send every second. After this long without a word, their last values no longer pass for current ones.
export const SILENCE_MS = 20_000;

// What a site can do at most, where it doesn't say so itself (W).
const DEFAULT_GRID_MAXIMUM = 5000;
const DEFAULT_STORAGE_MAXIMUM = 5000;
const DEFAULT_PRODUCTION_MAXIMUM = 10000;
const DEFAULT_CONSUMPTION_MAXIMUM = 10000;

/**
 * One moment of a site. Buying, discharging and producing are positive in the channels;
 * in the summary each direction has a positive value of its own.
 */
export class CurrentData {
  readonly summary: Summary;

  /** `channel` holds all that anybody has subscribed. */
  constructor(readonly channel: ChannelValues = {}) {
    // The summary is worked out once, here. Values put into `channel` later don't change it, so
    // new values need a new CurrentData.
    this.summary = getSummary(channel);
  }

  /** Negative while charging, against the largest charge power that the storage can take (a negative number). */
  static getEssPowerRatio(maxApparentPower: Value, minDischargePower: Value, effectivePower: Value): number {
    // Catches null as well as 0, so the comparison below has a real number to work with.
    if (!effectivePower) {
      return 0;
    }
    // The limit for charging is negated, so that the sign of the power survives the division:
    // -2500 W with a limit of -5000 W becomes -2500 / 5000 = -0.5.
    return ratio(effectivePower, effectivePower > 0 ? maxApparentPower : multiplySafely(minDischargePower, -1));
  }
}

/**
 * Follows the return value of getSummary, so a field added to one of the parts below is in this
 * type without further work.
 */
export type Summary = ReturnType<typeof getSummary>;

export function getSummary(channel: ChannelValues) {
  const sum = (channelId: string) => numberIn(channel, `_sum/${channelId}`);
  // The restriction mode is read separately, because its address doesn't start with `_sum/`.
  const grid = getGrid(sum, numberIn(channel, 'ctrlEssLimiter14a0/RestrictionMode'));
  const production = getProduction(sum);
  const storage = getStorage(sum);
  const consumption = getConsumption(sum);

  // Everything that brings power in. A part that runs against its usual direction changes sides: a
  // consumption of -300 W adds 300 W here and nothing to the demand.
  const supply =
    grid.buyActivePower +
    positive(production.activePower) +
    (storage.dischargeActivePowerAc ?? 0) +
    positive(multiplySafely(consumption.activePower, -1));
  // The mirror image of the supply: a negative production counts as demand. Each flow is made
  // positive first, so no part can lower the sum of its side.
  const demand =
    grid.sellActivePower +
    positive(multiplySafely(production.activePower, -1)) +
    (storage.chargeActivePowerAc ?? 0) +
    positive(consumption.activePower);
  // The two sides differ when a value is missing or the readings don't match. With 100 W sold, 500
  // W consumed and no production, supply is 0 and demand 600, so the total is 600.
  const system = {
    totalPower: Math.max(supply, demand),
    autarchy: calculateAutarchy(grid.buyActivePower, consumption.activePower),
    selfConsumption: calculateSelfConsumption(grid.sellActivePower, production.activePower),
    state: sum('State'),
  };
  return { system, storage, production, grid, consumption };
}

type Sum = (channelId: string) => Value;

function getGrid(sum: Sum, restrictionMode: Value) {
  // Without a value the grid counts as idle, so bought and sold power and the ratio are numbers
  // from the start.
  const power = sum('GridActivePower') ?? 0;
  const maxBuyActivePower = sum('GridMaxActivePower') || DEFAULT_GRID_MAXIMUM;
  // The channel holds the selling limit as a negative number: -10000 becomes 10000. `||` rather
  // than `??` sends a limit of 0 to the default too, which also keeps 0 out of the division below.
  const maxSellActivePower = multiplySafely(sum('GridMinActivePower'), -1) || DEFAULT_GRID_MAXIMUM;
  return {
    activePowerL1: sum('GridActivePowerL1'),
    activePowerL2: sum('GridActivePowerL2'),
    activePowerL3: sum('GridActivePowerL3'),
    gridMode: sum('GridMode'),
    restrictionMode,
    maxBuyActivePower,
    maxSellActivePower,
    buyActivePower: positive(power),
    sellActivePower: positive(-power),
    powerRatio: ratio(power, power > 0 ? maxBuyActivePower : maxSellActivePower),
  };
}

function getProduction(sum: Sum) {
  // Stays empty in the summary until the site tells it, although the ratio made from it is 0 by
  // then.
  const activePower = sum('ProductionActivePower');
  const maxActivePower = sum('ProductionMaxActivePower') || DEFAULT_PRODUCTION_MAXIMUM;
  return {
    activePower,
    activePowerAc: sum('ProductionAcActivePower'),
    activePowerAcL1: sum('ProductionAcActivePowerL1'),
    activePowerAcL2: sum('ProductionAcActivePowerL2'),
    activePowerAcL3: sum('ProductionAcActivePowerL3'),
    activePowerDc: sum('ProductionDcActualPower'),
    maxActivePower,
    powerRatio: ratio(activePower, maxActivePower),
  };
}

function getStorage(sum: Sum) {
  const power = sum('EssActivePower');
  const dcProduction = sum('ProductionDcActualPower');
  const maxApparentPower = sum('EssMaxApparentPower') || DEFAULT_STORAGE_MAXIMUM;
  // Once the power is known, one of these two is a number and the other null. A storage at rest
  // falls on the charging side: 0 W gives a charge of 0 and a discharge of null.
  const chargeActivePowerAc = power == null || power > 0 ? null : positive(-power);
  const dischargeActivePowerAc = power == null || power <= 0 ? null : power;
  const phases = {
    activePowerL1: sum('EssActivePowerL1'),
    activePowerL2: sum('EssActivePowerL2'),
    activePowerL3: sum('EssActivePowerL3'),
  };
  // Charging adds what the panels feed in directly: -1000 W with 600 W of DC gives 1000 + 600 =
  // 1600 W. The ratio is negative while charging, and it is null without a power, because ratio()
  // alone would turn that into 0.
  return {
    soc: sum('EssSoc'),
    ...phases,
    maxApparentPower,
    chargeActivePowerAc,
    chargeActivePowerDc: dcProduction,
    chargeActivePower: addSafely(chargeActivePowerAc, dcProduction),
    dischargeActivePowerAc,
    dischargeActivePower: dischargeActivePowerAc,
    powerRatio: power == null ? null : ratio(power, maxApparentPower),
    ...getEffectiveStorage(power, dcProduction, phases),
  };
}

/** What the storage itself does, without the solar power that only passes through its inverter. */
function getEffectiveStorage(
  power: Value,
  dcProduction: Value,
  phases: { activePowerL1: Value; activePowerL2: Value; activePowerL3: Value },
) {
  // Null is kept for the case that neither value is known. If one of them is there, the other
  // counts as 0.
  if (power == null && dcProduction == null) {
    return {
      effectivePower: null,
      effectiveChargePower: null,
      effectiveDischargePower: null,
      effectiveActivePowerL1: null,
      effectiveActivePowerL2: null,
      effectiveActivePowerL3: null,
    };
  }
  // With -1000 W and 600 W of DC the storage takes in 1600 W; with 2000 W and 500 W of DC it gives
  // 1500 W itself.
  const effectivePower = (power ?? 0) - (dcProduction ?? 0);
  // The DC power is not told by phase, so it is spread evenly: 600 W takes 200 W off each phase.
  const dcShare = (dcProduction ?? 0) / 3;
  return {
    effectivePower,
    effectiveChargePower: effectivePower > 0 ? null : positive(-effectivePower),
    effectiveDischargePower: effectivePower > 0 ? effectivePower : null,
    effectiveActivePowerL1: subtractSafely(phases.activePowerL1, dcShare),
    effectiveActivePowerL2: subtractSafely(phases.activePowerL2, dcShare),
    effectiveActivePowerL3: subtractSafely(phases.activePowerL3, dcShare),
  };
}

function getConsumption(sum: Sum) {
  // May be negative, and getSummary then counts it as supply. The ratio below is held at 0 in that
  // case.
  const activePower = sum('ConsumptionActivePower');
  return {
    activePower,
    activePowerL1: sum('ConsumptionActivePowerL1'),
    activePowerL2: sum('ConsumptionActivePowerL2'),
    activePowerL3: sum('ConsumptionActivePowerL3'),
    powerRatio: Math.max(0, ratio(activePower, sum('ConsumptionMaxActivePower') || DEFAULT_CONSUMPTION_MAXIMUM)),
  };
}

/** Also turns the "-0" of a negated nothing into 0. */
function positive(power: Value): number {
  return power != null && power > 0 ? power : 0;
}

function ratio(power: Value, maximum: Value): number {
  // A division without a result becomes 0 here. Callers that must tell "unknown" from "nothing"
  // have to check for null before, as getStorage does.
  return divideSafely(power, maximum) ?? 0;
}
