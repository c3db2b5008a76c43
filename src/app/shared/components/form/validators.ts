import type { AbstractControl, ValidationErrors } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { FIELD_VALIDATORS } from './names';

type Validator = (control: AbstractControl, field: FormlyFieldConfig) => ValidationErrors | null;

const NUMBER = '(?:25[0-5]|2[0-4]\\d|[01]?\\d?\\d)';
const IP = new RegExp(`^${NUMBER}(?:\\.${NUMBER}){3}$`);
const SUBNETMASK = /^255(?:\.(?:0|128|192|224|240|248|252|254|255)){3}$/;

/** Passes a value whose whole text has the pattern. A field without a value has none. */
const matching =
  (pattern: RegExp, error: string) =>
  (control: AbstractControl): ValidationErrors | null =>
    pattern.test(String(control.value ?? '')) ? null : { [error]: true };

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
export const BatteryInverterSerialNumberValidator = matching(/^.{16}$/, 'batteryInverterSerialNumber');
export const EmsBoxSerialNumberValidator = matching(/^K[MEB][FS]\d{9}$/, 'emsBoxSerialNumber');
export const EmsBoxNetztrennstelleSerialNumberValidator = matching(/^\d{4}$/, 'emsBoxNetztrennstelleSerialNumber');
export const BoxSerialNumberValidator = matching(/^\d{9}$/, 'boxSerialNumber');
export const BatteryAndBmsBoxSerialNumberValidator = matching(/^[a-zA-Z0-9]{24}$/, 'batteryAndBmsBoxSerialNumber');
export const MaxilBmsBoxSerialNumberValidator = matching(/^\d{10}$/, 'maxilBmsBoxSerialNumber');
export const MaxilBatteryModuleSerialNumberValidator = matching(/^\d{8}$/, 'maxilBatteryModuleSerialNumber');
export const Maxil30BatteryInverterSerialNumberValidator = matching(/^.{10}$/, 'maxilBatteryInverterSerialNumber');
export const Maxil50BatteryInverterSerialNumberValidator = matching(/^.{6}$/, 'maxilBatteryInverterSerialNumber');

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
