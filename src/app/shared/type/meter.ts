import type { Translate } from './translate';

/** The meter at the grid connection point of a Maxil. */
export enum GridMeter {
  SOCOMEC = 'SOCOMEC',
  KDK = 'KDK',
}

const FACTORY_IDS: Record<GridMeter, string> = {
  SOCOMEC: 'Meter.Socomec.Threephase',
  KDK: 'Meter.KDK.2PUCT',
};

export function toFactoryId(meter: GridMeter): string {
  return FACTORY_IDS[meter];
}

/** How a storage system measures the power at the grid. */
export enum GridMeterCategory {
  SMART_METER = 'SMART_METER',
  COMMERCIAL_METER = 'COMMERCIAL_METER',
  INTEGRATED_METER = 'INTEGRATED_METER',
}

const LABELS: Record<GridMeterCategory, { key: string; type?: string }> = {
  SMART_METER: {
    key: 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.METER.WITH_CT',
    type: 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.METER.TYPE.STANDARD',
  },
  COMMERCIAL_METER: { key: 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.METER.WITHOUT_CT' },
  INTEGRATED_METER: {
    key: 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.METER.INTEGRATED',
    type: 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.METER.TYPE.OPTIONAL',
  },
};

/** `type` says whether the meter comes with the system. Without it, the label tells what is usual. */
export function toGridMeterCategoryLabelString(category: string, translate: Translate, type?: string): string | undefined {
  if (!Object.hasOwn(LABELS, category)) {
    return undefined;
  }
  const label = LABELS[category as GridMeterCategory];
  return translate.instant(label.key, label.type ? { type: type ?? translate.instant(label.type) } : undefined);
}
