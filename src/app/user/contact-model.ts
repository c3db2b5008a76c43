/*
 * Turns the Backend's nested user into one flat level for the form, and back for saving. The keys
 * in the field lists name properties of that flat model, so both have to change together. The
 * company goes only one way: it is read for display, but `toUser` leaves it out.
 */
import type { Address, UserInformation } from '@shared/jsonrpc/backend';
import type { PersonField } from '@shared/components/form/person-fields';

/** A user's details side by side, as the form shows them. */
export interface ContactModel extends Address {
  firstname: string;
  lastname: string;
  email: string;
  phone: string;
  /**
   * Missing, not empty, for private users. `ContactDetails` chooses its field lists by it.
   */
  companyName?: string;
}

export const NAME_FIELDS: readonly PersonField[] = [
  { key: 'firstname', label: 'Register.Form.firstname' },
  { key: 'lastname', label: 'Register.Form.lastname' },
];
export const COMPANY_FIELD: PersonField = { key: 'companyName', label: 'Register.Form.companyName' };
export const CONTACT_FIELDS: readonly PersonField[] = [
  { key: 'street', label: 'Register.Form.street' },
  { key: 'zip', label: 'Register.Form.zip' },
  { key: 'city', label: 'Register.Form.city' },
  { key: 'country', label: 'Register.Form.country', kind: 'country' },
  { key: 'email', label: 'Register.Form.email', kind: 'email' },
  { key: 'phone', label: 'Register.Form.phone' },
];

export function toModel({ firstname, lastname, email, phone, address, company }: UserInformation): ContactModel {
  // Throws if the address is missing.
  const { street, zip, city, country } = address;
  // Spreading undefined or an empty text adds nothing, so the key exists only with a real company
  // name.
  return { firstname, lastname, email, phone, street, zip, city, country, ...(company?.name && { companyName: company.name }) };
}

export function toUser({ firstname, lastname, email, phone, street, zip, city, country }: ContactModel): Omit<UserInformation, 'company'> {
  return { lastname, firstname, email, phone, address: { street, zip, city, country } };
}

/** What stands in the form as long as the Backend doesn't tell. */
export const UNKNOWN: ContactModel = {
  firstname: '',
  lastname: '',
  email: '',
  phone: '',
  street: '',
  zip: '',
  city: '',
  country: '',
};
