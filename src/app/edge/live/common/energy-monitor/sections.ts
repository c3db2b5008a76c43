import { CurrentData, type Summary } from '@shared/edge/current-data';
import { MOST_CHARGE, MOST_DISCHARGE, MOST_OF_BOTH, storageMaxima } from '@shared/edge/storage-maxima';
import type { WidgetClassName } from '@shared/edge/widgets';
import { type ChannelValues, numberIn } from '@shared/type/channel-value';
import type { Value } from '@shared/type/value';
import { divideSafely, multiplySafely } from '@shared/utils/arithmetic';
import { gridIcon } from '@shared/edge/grid-state';

export type Source = 'production' | 'consumption' | 'storage' | 'grid';

/** What one quarter of the monitor tells. */
export interface Section {
  readonly source: Source;
  /** Whether the site has what the section is about. Else it stays empty. */
  readonly isEnabled: boolean;
  /** Key of its name, which also says where the energy flows. */
  readonly name: string;
  readonly icon: string;
  /** In watts. The name tells the direction. */
  readonly power: Value;
  /** How full the storage is, in percent. */
  readonly soc?: Value;
  /** Power by its maximum, negative while selling and charging. */
  readonly ratio: number;
  /** Share of all the power on the site: positive away from the centre, negative towards it, 0 when nothing worth an arrow flows. */
  readonly flow: number;
}

type Reading = Omit<Section, 'source' | 'isEnabled' | 'flow'> & { readonly direction: 1 | -1 };

const OUTWARDS = 1;
const INWARDS = -1;

// One watt more reads as 0.1 kW.
const UNNOTICED_POWER = 49;

const GRID_POWER = '_sum/GridActivePower';

export function getChannels(hasTwoMaxima: boolean): string[] {
  return [
    '_sum/EssSoc',
    '_sum/EssActivePower',
    ...storageMaxima(hasTwoMaxima),
    GRID_POWER,
    '_sum/GridMinActivePower',
    '_sum/GridMaxActivePower',
    '_sum/GridMode',
    '_sum/ProductionActivePower',
    '_sum/ProductionDcActualPower',
    '_sum/ProductionAcActivePower',
    '_sum/ProductionMaxActivePower',
    '_sum/ConsumptionActivePower',
    '_sum/ConsumptionMaxActivePower',
  ];
}

/** Other screens hear of the site too: values may have come before the monitor's own. */
export function hasArrived({ channel }: CurrentData): boolean {
  return GRID_POWER in channel;
}

/** Until it is known what the site has, it may have everything. */
export function getSections({ channel, summary }: CurrentData, hasTwoMaxima: boolean, classes?: readonly WidgetClassName[]): Section[] {
  const section = (source: Source, widget: WidgetClassName, { direction, ...reading }: Reading): Section =>
    !classes || classes.includes(widget)
      ? { source, isEnabled: true, ...reading, flow: direction * getShare(reading.power, summary) }
      : { source, isEnabled: false, ...reading, power: null, ratio: 0, flow: 0 };
  return [
    section('production', 'Common_Production', {
      name: 'General.production',
      icon: 'ax-production',
      power: summary.production.activePower,
      ratio: summary.production.powerRatio,
      direction: INWARDS,
    }),
    section('consumption', 'Consumption', {
      name: 'General.consumption',
      icon: 'ax-consumption',
      power: summary.consumption.activePower,
      ratio: summary.consumption.powerRatio,
      direction: OUTWARDS,
    }),
    section('storage', 'Storage', readStorage(summary, getStorageRatio(channel, summary, hasTwoMaxima))),
    section('grid', 'Grid', readGrid(summary, channel[GRID_POWER] == null ? null : 0)),
  ];
}

function getShare(power: Value, { system }: Summary): number {
  return power != null && power > UNNOTICED_POWER ? (divideSafely(power, system.totalPower) ?? 0) : 0;
}

function readStorage({ storage }: Summary, ratio: number): Reading {
  const { soc, effectiveChargePower, effectiveDischargePower } = storage;
  const icon = 'ax-storage';
  if (effectiveChargePower != null) {
    return { name: 'Edge.Index.Energymonitor.storageCharge', icon, soc, power: effectiveChargePower, ratio, direction: OUTWARDS };
  }
  if (effectiveDischargePower != null) {
    return { name: 'Edge.Index.Energymonitor.storageDischarge', icon, soc, power: effectiveDischargePower, ratio, direction: INWARDS };
  }
  return { name: 'Edge.Index.Energymonitor.storage', icon, soc, power: null, ratio: 0, direction: OUTWARDS };
}

function getStorageRatio(channel: ChannelValues, { storage }: Summary, hasTwoMaxima: boolean): number {
  const ofBoth = numberIn(channel, MOST_OF_BOTH);
  const discharge = hasTwoMaxima ? numberIn(channel, MOST_DISCHARGE) : ofBoth;
  const charge = hasTwoMaxima ? numberIn(channel, MOST_CHARGE) : multiplySafely(ofBoth, -1);
  return CurrentData.getEssPowerRatio(discharge, charge, storage.effectivePower);
}

function readGrid({ grid }: Summary, nothing: Value): Reading {
  const icon = gridIcon(grid.gridMode, grid.restrictionMode);
  if (grid.buyActivePower > UNNOTICED_POWER) {
    return { name: 'General.gridBuy', icon, power: grid.buyActivePower, ratio: grid.powerRatio, direction: INWARDS };
  }
  if (grid.sellActivePower > UNNOTICED_POWER) {
    return { name: 'General.gridSell', icon, power: grid.sellActivePower, ratio: grid.powerRatio, direction: OUTWARDS };
  }
  return { name: 'General.grid', icon, power: nothing, ratio: 0, direction: OUTWARDS };
}
