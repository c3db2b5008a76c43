/** The names by which a definition picks its parts. Sites use them too, in the forms that they describe: they never change. */
export const FIELD_TYPES = [
  'input',
  'string',
  'number',
  'integer',
  'textarea',
  'checkbox',
  'boolean',
  'toggle',
  'radio',
  'select',
  'enum',
  'slider',
  'range',
  'datetime',
  'repeat',
  'multi-step',
  'checkbox-button',
] as const;

export const FIELD_WRAPPERS = [
  'form-field',
  'panel',
  'input-serial-number',
  'formly-select-extended-wrapper',
  'formly-field-radio-with-image',
  'formly-field-checkbox-with-image',
  'form-field-checkbox-hyperlink',
  'formly-wrapper-default-of-cases',
] as const;

export const FIELD_VALIDATORS = [
  'ip',
  'subnetmask',
  'emailMatch',
  'defaultAsMinimumValue',
  'onlyPositiveInteger',
  'batteryInverterSerialNumber',
  'emsBoxSerialNumber',
  'emsBoxNetztrennstelleSerialNumber',
  'boxSerialNumber',
  'batteryAndBmsBoxSerialNumber',
  'maxilBmsBoxSerialNumber',
  'maxilBatteryModuleSerialNumber',
  'maxil30BatteryInverterSerialNumber',
  'maxil50BatteryInverterSerialNumber',
] as const;
