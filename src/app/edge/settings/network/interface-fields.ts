/*
 * Builds the Formly descriptions of two forms for a network interface: one with checks and an
 * advanced part, and a plain one. Fields hide by expressions on the model, such as the fixed
 * address while DHCP is on. Both are functions that build new objects at each call, because Formly
 * writes its own state into the descriptions and two forms must not share them.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { WITHOUT_BLANKS } from '@shared/components/form/without-blanks';

/** A hidden field keeps its value. */
export function interfaceFields(): FormlyFieldConfig[] {
  // A label that starts with "Edge." is a key to be translated; "Gateway" is shown as it stands.
  // Although the field is required, it doesn't block the form while DHCP hides it, since Formly
  // takes hidden fields out of the validation.
  const address = (key: string, label: string, example: string, validator: 'ip' | 'subnetmask'): FormlyFieldConfig => ({
    key,
    type: 'input',
    props: { label, translate: label.startsWith('Edge.'), placeholder: `z.B. ${example}`, required: true },
    validators: { validation: [validator] },
    expressions: { hide: field => field.model.dhcp },
    resetOnHide: false,
  });
  // Asks the parent's model because a list's own model is its array, which has no advancedMode. No
  // field here sets that flag: it has to be put into the model from outside, and until then these
  // fields are hidden.
  const advanced = (field: FormlyFieldConfig): FormlyFieldConfig => ({
    ...field,
    expressions: { hide: ({ parent }) => !parent!.model.advancedMode },
    resetOnHide: false,
  });
  return [
    { key: 'dhcp', type: 'checkbox', props: { label: 'DHCP' } },
    address('ip', 'Edge.Network.ipAddress', '192.168.0.50', 'ip'),
    address('subnetmask', 'Edge.Network.subnetmask', '255.255.255.0', 'subnetmask'),
    address('gateway', 'Gateway', '192.168.0.1', 'ip'),
    address('dns', 'DNS-Server', '192.168.0.1', 'ip'),
    advanced({ key: 'linkLocalAddressing', type: 'checkbox', props: { label: 'Link-Local Address (z. B. 169.254.XXX.XXX)' } }),
    advanced(addressList('addressesList', 'Edge.Network.addIP')),
    advanced({ key: 'metric', type: 'integer', props: { label: 'Metric', placeholder: 'z.B. 512, 1024 ...' } }),
  ];
}

/** The plain form checks nothing, and forgets what it hides. */
export function plainInterfaceFields(): FormlyFieldConfig[] {
  const server = (key: string, label: string): FormlyFieldConfig => ({
    key,
    type: 'input',
    props: { label, placeholder: 'z.B. "192.168.0.1"' },
    expressions: { hide: field => field.model.dhcp },
  });
  // The list is kept under addresses here but under addressesList in the form above, so a model
  // made for one form doesn't fit the other.
  return [
    { key: 'dhcp', type: 'checkbox', props: { label: 'DHCP' } },
    server('gateway', 'Gateway'),
    server('dns', 'DNS'),
    { key: 'linkLocalAddressing', type: 'checkbox', props: { label: 'Link-Local Address (z. B. "169.254.XXX.XXX")' } },
    addressList('addresses', 'Statische IP-Adresse hinzufügen'),
  ];
}

function addressList(key: string, label: string): FormlyFieldConfig {
  return {
    key,
    type: 'repeat',
    props: { label, translate: label.startsWith('Edge.') },
    fieldArray: {
      type: 'input',
      resetOnHide: false,
      parsers: WITHOUT_BLANKS,
      props: { placeholder: 'z.B. 10.4.1.6/24', attributes: { 'aria-label': 'IP' } },
    },
  };
}
