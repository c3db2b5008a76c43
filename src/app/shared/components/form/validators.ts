import type { AbstractControl, ValidationErrors } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { FIELD_VALIDATORS } from './names';

type Validator = (control: AbstractControl, field: FormlyFieldConfig) => ValidationErrors | null;

/** The key of the text that says what is to be typed, and how many characters that are. */
export interface SerialNumberHint {
  readonly text: string;
  readonly length: number;
}

const NUMBER = '(?:25[0-5]|2[0-4]\\d|[01]?\\d?\\d)';
const IP = new RegExp(`^${NUMBER}(?:\\.${NUMBER}){3}$`);
const SUBNETMASK = /^255(?:\.(?:0|128|192|224|240|248|252|254|255)){3}$/;

/** Passes a value whose whole text has the pattern. A field without a value has none. `hint` is for the error's message. */
const matching =
  (pattern: RegExp, error: string, hint: true | SerialNumberHint = true) =>
  (control: AbstractControl): ValidationErrors | null =>
    pattern.test(String(control.value ?? '')) ? null : { [error]: hint };

export const IpValidator = matching(IP, 'ip');
export const SubnetmaskValidator = matching(SUBNETMASK, 'subnetmask');

/** In English for everybody, as network settings are. */
export const IpValidatorMessage = (_: unknown, { formControl }: FormlyFieldConfig) => `"${formControl!.value}" is not a valid IP Address`;
export const SubnetmaskValidatorMessage = (_: unknown, { formControl }: FormlyFieldConfig) =>
  `"${formControl!.value}" is not a valid Subnetmask`;

/** For a group with the fields `email` and `emailConfirm`. */
export const EmailMatchValidator: Validator = ({ value }) =>
  (value.email ?? '') === (value.emailConfirm ?? '') ? null : { emailMatch: true };
export const OnlyPositiveIntegerValidator = matching(/^\d+$/, 'onlyPositiveInteger');
export const DefaultAsMinValueValidator: Validator = ({ value }, field) =>
  Number(value) >= field.defaultValue ? null : { defaultAsMinimumValue: true };

// Of a serial number, the control holds only what is typed after the field's prefix.
const digits = (length: number, error: string) =>
  matching(new RegExp(`^\\d{${length}}$`), error, { text: 'INSTALLATION.FORM.SERIAL_NUMBER_DIGITS', length });
const characters = (length: number, error: string, character = '.') =>
  matching(new RegExp(`^${character}{${length}}$`), error, { text: 'INSTALLATION.FORM.SERIAL_NUMBER_CHARACTERS', length });

export const BatteryInverterSerialNumberValidator = characters(16, 'batteryInverterSerialNumber');
export const EmsBoxSerialNumberValidator = matching(/^K[MEB][FS]\d{9}$/, 'emsBoxSerialNumber', {
  text: 'INSTALLATION.FORM.SERIAL_NUMBER_EMS_BOX',
  length: 12,
});
export const EmsBoxNetztrennstelleSerialNumberValidator = digits(4, 'emsBoxNetztrennstelleSerialNumber');
export const BoxSerialNumberValidator = digits(9, 'boxSerialNumber');
export const BatteryAndBmsBoxSerialNumberValidator = characters(24, 'batteryAndBmsBoxSerialNumber', '[a-zA-Z0-9]');
export const MaxilBmsBoxSerialNumberValidator = digits(10, 'maxilBmsBoxSerialNumber');
export const MaxilBatteryModuleSerialNumberValidator = digits(8, 'maxilBatteryModuleSerialNumber');
export const Maxil30BatteryInverterSerialNumberValidator = characters(10, 'maxilBatteryInverterSerialNumber');
export const Maxil50BatteryInverterSerialNumberValidator = characters(6, 'maxilBatteryInverterSerialNumber');

/** By the names under which a field asks for them. */
export const VALIDATORS: Record<(typeof FIELD_VALIDATORS)[number], Validator> = {
  ip: IpValidator,
  subnetmask: SubnetmaskValidator,
  emailMatch: EmailMatchValidator,
  onlyPositiveInteger: OnlyPositiveIntegerValidator,
  defaultAsMinimumValue: DefaultAsMinValueValidator,
  batteryInverterSerialNumber: BatteryInverterSerialNumberValidator,
  emsBoxSerialNumber: EmsBoxSerialNumberValidator,
  emsBoxNetztrennstelleSerialNumber: EmsBoxNetztrennstelleSerialNumberValidator,
  boxSerialNumber: BoxSerialNumberValidator,
  batteryAndBmsBoxSerialNumber: BatteryAndBmsBoxSerialNumberValidator,
  maxilBmsBoxSerialNumber: MaxilBmsBoxSerialNumberValidator,
  maxilBatteryModuleSerialNumber: MaxilBatteryModuleSerialNumberValidator,
  maxil30BatteryInverterSerialNumber: Maxil30BatteryInverterSerialNumberValidator,
  maxil50BatteryInverterSerialNumber: Maxil50BatteryInverterSerialNumberValidator,
};
