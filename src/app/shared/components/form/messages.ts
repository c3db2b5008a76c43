import type { ConfigOption, FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';
import type { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { IpValidatorMessage, SubnetmaskValidatorMessage } from './validators';
import { asShown, numberStyleOf } from './number-style';

type Parameters = (field: FormlyFieldConfig) => Record<string, unknown>;

/** The limits themselves are allowed. The texts name the first value that isn't. */
const MESSAGES: Record<string, [key: string, parameters?: Parameters]> = {
  required: ['INSTALLATION.FORM.MANDATORY_FIELD'],
  min: ['INSTALLATION.FORM.MIN', field => ({ min: asShown(field, field.props!.min! - 1) })],
  max: ['INSTALLATION.FORM.MAX', field => ({ max: asShown(field, field.props!.max! + 1) })],
  defaultAsMinimumValue: ['INSTALLATION.FORM.MIN', field => ({ min: asShown(field, field.defaultValue - 1) })],
  onlyPositiveInteger: ['INSTALLATION.FORM.POSITIVE_INTEGER'],
  email: ['INSTALLATION.FORM.EMAIL', field => ({ email: field.formControl!.value })],
  emailMatch: ['INSTALLATION.FORM.EMAIL_MATCH'],
  pattern: ['General.inputNotValid'],
  minLength: ['General.inputNotValid'],
  maxLength: ['General.inputNotValid'],
};

/** How many characters each kind of serial number has. */
const SERIAL_NUMBER_LENGTHS = {
  batteryAndBmsBoxSerialNumber: 24,
  boxSerialNumber: 12,
  batteryInverterSerialNumber: 16,
  emsBoxSerialNumber: 10,
  emsBoxNetztrennstelleSerialNumber: 4,
  maxilBmsBoxSerialNumber: 14,
  maxilBatteryModuleSerialNumber: 15,
  maxilBatteryInverterSerialNumber: 15,
};

/** What stands below a field that isn't valid, by the name of the failed check. The texts follow the language while they are shown. */
export function registerTranslateExtension(translate: TranslateService): ConfigOption {
  return {
    validationMessages: [
      ...Object.entries(MESSAGES).map(([name, [key, parameters]]) => ({
        name,
        message: (_: unknown, field: FormlyFieldConfig) => translate.stream(key, parameters?.(field)),
      })),
      {
        name: 'number',
        message: (_, field) =>
          translate.stream(numberStyleOf(field).hasDecimals ? 'General.inputNotValid' : 'INSTALLATION.FORM.POSITIVE_INTEGER'),
      },
      ...Object.entries(SERIAL_NUMBER_LENGTHS).map(([name, length]) => ({
        name,
        message: (_: unknown, field: FormlyFieldConfig) => serialNumber(translate, field, length),
      })),
      { name: 'ip', message: IpValidatorMessage },
      { name: 'subnetmask', message: SubnetmaskValidatorMessage },
    ],
    extensions: [{ name: 'translate', extension: new TranslateExtension(translate) }],
  };
}

/** Names the number as it stands on the device: with the prefix that the user needn't type. */
export function serialNumber(translate: TranslateService, field: FormlyFieldConfig, length: number): Observable<string> {
  const typed = `${field.props!['prefix'] ?? ''}${field.formControl!.value}`;
  return translate.stream('INSTALLATION.FORM.BATTERY_SERIAL_NUMBER', { serialNumber: typed, length });
}

/** A field with the prop `translate` has the key of a text for its label. */
export class TranslateExtension implements FormlyExtension {
  constructor(private readonly translate: TranslateService) {}

  prePopulate(field: FormlyFieldConfig): void {
    const { props } = field;
    if (props?.['translate'] && !props['_translated']) {
      props['_translated'] = true;
      field.expressions = { ...field.expressions, 'props.label': this.translate.stream(props.label!) };
    }
  }
}
