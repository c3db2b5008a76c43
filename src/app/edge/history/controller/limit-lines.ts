import type { SeriesByAddress } from '@shared/components/chart/legacy-history-chart';
import type { Dataset, DatasetStyle } from '@shared/components/chart/plot';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS, ValueConverter } from '@shared/utils/history-utils';

/** The chart of a controller that keeps a meter between two limits. The storage's charge and discharge follow by themselves. */
export interface Limits {
  /** In the order in which they are asked for. */
  readonly channels: readonly string[];
  readonly lines: readonly (DatasetStyle & { readonly channel: string; readonly converter?: (power: Value) => Value })[];
  readonly storageDash?: readonly number[];
  /** Takes out of the answer what had no meaning at its time. */
  readonly mask?: (data: SeriesByAddress) => SeriesByAddress;
}

export type DescribeLimits = (controller: EdgeComponent, translate: Translate) => Limits;

const DC_PRODUCTION = '_sum/ProductionDcActualPower';
const STORAGE = '_sum/EssActivePower';
const GREEN = { color: 'rgb(0,223,0)' };
const RED = { color: 'rgb(200,0,0)', darkColor: 'rgb(255,64,96)' };

export const STORAGE_CHANNELS = [DC_PRODUCTION, STORAGE];
export const METER_LINE = { color: 'rgb(0,0,0)', darkColor: 'rgb(236,238,244)' };
export const CHARGE_LIMIT = { ...GREEN, borderDash: [3, 3], hideShadow: true };
export const DISCHARGE_LIMIT = { ...RED, borderDash: [3, 3], hideShadow: true };

/** In kilowatts. What the answer doesn't hold has no dataset. */
export function limitLines({ lines, storageDash, mask }: Limits, answer: SeriesByAddress, translate: Translate): Dataset[] {
  const data = mask?.(answer) ?? answer;
  // What the storage gives includes the sun of its own strings. Without its value, nothing is known about the battery.
  const battery = data[STORAGE]?.map((power, index) => (power == null ? null : power - (data[DC_PRODUCTION]?.[index] ?? 0)));
  const charge = { ...GREEN, name: translate.instant('General.CHARGE'), borderDash: storageDash };
  const discharge = { ...RED, name: translate.instant('General.DISCHARGE'), borderDash: storageDash };
  return [
    ...lines.flatMap(({ channel, converter, ...style }) => line(style, converter ? data[channel]?.map(converter) : data[channel])),
    ...line(charge, battery?.map(ValueConverter.POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE)),
    ...line(discharge, battery?.map(ValueConverter.NEGATIVE_AS_ZERO)),
  ];
}

function line(style: DatasetStyle, powers: readonly Value[] | undefined): Dataset[] {
  return powers ? [{ ...style, data: CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(powers) }] : [];
}
