import type { ConfigOption, FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';
import type { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { IpValidatorMessage, type SerialNumberHint, SubnetmaskValidatorMessage } from './validators';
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

const SERIAL_NUMBERS = [
  'batteryAndBmsBoxSerialNumber',
  'boxSerialNumber',
  'batteryInverterSerialNumber',
  'emsBoxSerialNumber',
  'emsBoxNetztrennstelleSerialNumber',
  'maxilBmsBoxSerialNumber',
  'maxilBatteryModuleSerialNumber',
  'maxilBatteryInverterSerialNumber',
];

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
      ...SERIAL_NUMBERS.map(name => ({
        name,
        message: (hint: Partial<SerialNumberHint>, field: FormlyFieldConfig) => serialNumber(translate, field, hint),
      })),
      { name: 'ip', message: IpValidatorMessage },
      { name: 'subnetmask', message: SubnetmaskValidatorMessage },
    ],
    extensions: [{ name: 'translate', extension: new TranslateExtension(translate) }],
  };
}

/** Names the number as it stands on the device: with the prefix that the user needn't type. A check of the site's own has no hint. */
function serialNumber(
  translate: TranslateService,
  field: FormlyFieldConfig,
  { text = 'General.inputNotValid', length }: Partial<SerialNumberHint>,
): Observable<string> {
  const typed = `${field.props!['prefix'] ?? ''}${field.formControl!.value}`;
  return translate.stream(text, { serialNumber: typed, length });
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
