/*
 * Makes the accounts of scenario users, and the maps from Edge id to role that they hold as
 * `edges`.
 */
import type { JsonObject } from '../../json.ts';
import { type Account, newAccount } from '../world.ts';

/** The password of every account in the simulated world. */
const PASSWORD = 'demo';

/**
 * `more` is spread last and replaces whole fields: an `information` given there drops the default
 * phone and address. A one-word name such as `admin` leaves `lastname` undefined, and a third word
 * is lost.
 */
export function account(name: string, globalRole: Account['globalRole'], edges: Account['edges'], more: Partial<Account> = {}): Account {
  const [firstname, lastname] = name.split(' ');
  const address: JsonObject = { street: 'Sonnenweg 4', zip: '12345', city: 'Musterstadt', country: 'de' };
  const information = { firstname, lastname, email: '', phone: '+49 30 5550123', address };
  return newAccount({ password: PASSWORD, name, globalRole, settings: { theme: 'light' }, edges, information, ...more });
}

/** The same role on several Edges. */
export function on(role: Account['globalRole'], ...edgeIds: string[]): Account['edges'] {
  return Object.fromEntries(edgeIds.map(id => [id, role]));
}
