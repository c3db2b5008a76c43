import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { NumberFieldStyle } from '@shared/components/number-field/number-field';
import { writeNumber } from '@shared/format/typed-number';
import { Language } from '@shared/type/language';

/** How a field shows its number. One without a unit may hold a port or an id, if its form doesn't call it an amount. */
export function numberStyleOf({ props = {}, wrappers }: FormlyFieldConfig): NumberFieldStyle {
  const unit = wrappers?.includes('input-with-unit') ? String(props['unit'] ?? '') : '';
  const isAmount = !!props['isAmount'];
  return { unit, hasDecimals: !props['isWhole'], isGrouped: isAmount || !!unit, isSigned: !isAmount && !(props.min! >= 0) };
}

/** As the field itself would show this number, without its unit. */
export function asShown(field: FormlyFieldConfig, value: number): string {
  return writeNumber(value, { locale: Language.numberLocale(), ...numberStyleOf(field) });
}
