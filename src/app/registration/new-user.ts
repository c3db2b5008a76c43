/*
 * Describes the registration form as data and turns what was entered into the account to be
 * requested. Each role has its list of fields and boxes, from which a form can be drawn. The
 * entries come back under the same names, are first checked for contradictions and then converted.
 * Both functions are pure and rely on the required fields having been filled before.
 */
import type { NewUser } from '@shared/jsonrpc/backend';

export type RegistrationRole = NewUser['role'];

/** What the form holds, by the names of its fields. A box that isn't ticked is missing. */
export type Entries = Record<string, string>;

interface Field {
  /**
   * Also the key in the entries. Renaming a field here means renaming it in findContradiction and
   * newUser, too.
   */
  readonly name: string;
  readonly type: 'text' | 'tel' | 'email' | 'password' | 'country';
  /** What a browser may fill in by itself. */
  readonly autocomplete: string;
}

const COMPANY: Field = { name: 'companyName', type: 'text', autocomplete: 'organization' };
const PERSON: readonly Field[] = [
  { name: 'firstname', type: 'text', autocomplete: 'given-name' },
  { name: 'lastname', type: 'text', autocomplete: 'family-name' },
  { name: 'street', type: 'text', autocomplete: 'street-address' },
  { name: 'zip', type: 'text', autocomplete: 'postal-code' },
  { name: 'city', type: 'text', autocomplete: 'address-level2' },
  { name: 'country', type: 'country', autocomplete: 'country' },
  { name: 'phone', type: 'tel', autocomplete: 'tel' },
  { name: 'email', type: 'email', autocomplete: 'email' },
  { name: 'confirmEmail', type: 'email', autocomplete: 'email' },
  { name: 'password', type: 'password', autocomplete: 'new-password' },
  { name: 'confirmPassword', type: 'password', autocomplete: 'new-password' },
];

interface Box {
  readonly name: string;
  readonly text: string;
  readonly isRequired: boolean;
}

const ELECTRICIAN: Box = { name: 'isElectrician', text: 'Register.Form.isElectrician', isRequired: true };
/**
 * The group changes only the text of the privacy consent. The names stay the same for both roles.
 */
const CONSENTS = (group: 'installer' | 'user'): Box[] => [
  { name: 'acceptPrivacyPolicy', text: `Register.Form.${group}.acceptPrivacyPolicy`, isRequired: true },
  { name: 'acceptAgb', text: 'Register.Form.acceptAgb', isRequired: true },
  { name: 'subscribeNewsletter', text: 'Register.Form.subscribeNewsletter', isRequired: false },
];

export const REGISTRATION_FORMS: Record<RegistrationRole, { fields: readonly Field[]; boxes: readonly Box[] }> = {
  installer: { fields: [COMPANY, ...PERSON], boxes: [ELECTRICIAN, ...CONSENTS('installer')] },
  owner: { fields: PERSON, boxes: CONSENTS('user') },
};

/** The key of the text that tells what is wrong with a completely filled form. */
export function findContradiction({ password, confirmPassword, email, confirmEmail }: Entries): string | null {
  // The passwords come first: if both pairs differ, the form is told about the passwords alone.
  if (password !== confirmPassword) {
    return 'Register.errors.passwordNotEqual';
  }
  return email === confirmEmail ? null : 'Register.errors.emailNotEqual';
}

export function newUser(entries: Entries, role: RegistrationRole): NewUser {
  // Both passwords must be present, as they are trimmed below. The repeated email address and the
  // required boxes are left behind here, since they matter to the form alone.
  const { firstname, lastname, phone, email, password, confirmPassword, street, zip, city, country, companyName } = entries;
  // The newsletter depends on the presence of its key, whatever its value, because an unticked box
  // leaves none. The company is left out altogether when there is no name, as with an owner, whose
  // form has no such field.
  return {
    firstname,
    lastname,
    phone,
    email,
    // The login leaves out blanks around it, too.
    password: password.trim(),
    confirmPassword: confirmPassword.trim(),
    address: { street, zip, city, country },
    subscribeNewsletter: 'subscribeNewsletter' in entries,
    role,
    ...(companyName && { company: { name: companyName } }),
  };
}
