/*
 * Builds the Formly fields for people: the installer, whose account data is mostly locked, and the
 * customer or contact person, who is entered in full. Both lists draw on one table of labels and
 * input rules, which a small helper merges with what the particular form demands. The fields hold
 * no answers themselves; those live in the record that the form is given.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { TranslateService } from '@ngx-translate/core';
import { type PersonField, personFields } from '@shared/components/form/person-fields';
import { AbstractIbn } from '../abstract-ibn';
import type { Person } from '../answers';
import { shownWhile } from '../fields';

const TEXTS = 'INSTALLATION.PROTOCOL_INSTALLER_AND_CUSTOMER';

/** A phone's keyboard adds a blank to what it suggests, and nobody sees it. */
const dropBlanks = ({ formControl }: FormlyFieldConfig) => formControl!.setValue(formControl!.value?.trim());
// An answer of `false` would keep the key from the field.
const dropBlanksOnEnter = (field: FormlyFieldConfig, { key }: KeyboardEvent) => void (key === 'Enter' && dropBlanks(field));

/**
 * The keys are the property names in the record that is edited. Key is derived from this table, so
 * a misspelt name in the lists below fails to compile.
 */
const FIELDS = {
  companyName: { label: `${TEXTS}.COMPANY_NAME` },
  lastName: { label: `${TEXTS}.LAST_NAME` },
  firstName: { label: `${TEXTS}.FIRST_NAME` },
  street: { label: `${TEXTS}.STREET_ADDRESS` },
  zip: {
    label: `${TEXTS}.ZIP`,
    props: { pattern: AbstractIbn.COUNTRY_PARTNER_ZIP_CODE_REGEX, blur: dropBlanks, keydown: dropBlanksOnEnter },
  },
  city: { label: `${TEXTS}.CITY` },
  country: { label: `${TEXTS}.COUNTRY`, kind: 'country' },
  email: { label: `${TEXTS}.EMAIL`, kind: 'email', props: { type: 'email' } },
  emailConfirm: { label: `${TEXTS}.EMAIL`, props: { type: 'email' } },
  phone: { label: `${TEXTS}.PHONE`, props: { type: 'tel' } },
} satisfies Record<string, Omit<PersonField, 'key'>>;

type Key = keyof typeof FIELDS;

/**
 * The caller's props are spread last and win, but the table's others survive: zip with `required:
 * true` keeps its pattern and both handlers that trim it. personFields works on lists, hence the
 * list of one and the `[0]`.
 */
function field(translate: TranslateService, key: Key, props: PersonField['props'], label: string = FIELDS[key].label): FormlyFieldConfig {
  const definition: PersonField = { ...FIELDS[key], key, label };
  return personFields(translate, [{ ...definition, props: { ...definition.props, ...props } }])[0];
}

/** All but the name is as the account has it. */
export function installerFields(translate: TranslateService): FormlyFieldConfig[] {
  return [
    ...(['lastName', 'firstName'] as const).map(key => field(translate, key, { required: true })),
    ...(['companyName', 'street', 'zip', 'city', 'country', 'email', 'phone'] as const).map(key =>
      field(translate, key, { disabled: true }),
    ),
  ];
}

/** The customer, or the contact person at the location. `wording` holds the keys of the texts in which the two differ. */
export function contactFields(
  translate: TranslateService,
  wording: { lastName?: string; firstName?: string; emailDescription?: string },
): FormlyFieldConfig[] {
  // A wording that is left out arrives as undefined, which makes the default label of `field`
  // apply.
  const required = (key: Key, label?: string) => field(translate, key, { required: true }, label);
  const email = (key: Key, description?: string) =>
    field(translate, key, { required: true, description: description && translate.instant(description) });
  // The company name appears only for a corporate client. The two email fields share a group
  // because the match concerns both values; errorPath puts its message at the second one.
  return [
    { key: 'isCorporateClient', type: 'checkbox', props: { label: translate.instant(`${TEXTS}.COMPANY_CUSTOMER`) } },
    shownWhile<Person>(person => person.isCorporateClient, required('companyName')),
    required('lastName', wording.lastName),
    required('firstName', wording.firstName),
    ...(['street', 'zip', 'city', 'country'] as const).map(key => required(key)),
    {
      fieldGroup: [email('email', wording.emailDescription), email('emailConfirm', `${TEXTS}.EMAIL_CONFIRMATION`)],
      validators: { validation: [{ name: 'emailMatch', options: { errorPath: 'emailConfirm' } }] },
    },
    required('phone'),
  ];
}
