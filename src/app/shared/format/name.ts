import type { ValueToText } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';

/** Says behind the name which way the power at the grid flows: "Phase L1 Sell". */
export const SUFFIX_FOR_GRID_SELL_OR_GRID_BUY =
  (translate: Translate, name: string): ValueToText =>
  power =>
    typeof power === 'number' ? `${name} ${translate.instant(power < 0 ? 'General.gridSellAdvanced' : 'General.gridBuyAdvanced')}` : name;

export function METER_ALIAS_OR_ID(meter: { readonly id: string; readonly alias?: string }): string {
  return meter.alias ?? meter.id;
}
