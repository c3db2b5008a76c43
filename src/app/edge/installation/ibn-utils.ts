/*
 * Stores the state of an installation, adds an address to a network interface of an edge, and
 * turns a person's details into rows for the summary. Adding an address means reading the
 * interface, extending its list and writing it back, so changes to one edge wait for each other
 * through a shared map. A failure is logged and becomes `false`, which also lets the next change
 * in the queue go ahead.
 */
import type { Edge } from '@shared/edge/edge';
import { Category } from '@shared/jsonrpc/commissioning';
import { GetNetworkConfigRequest, HOST, SetNetworkConfigRequest } from '@shared/jsonrpc/host';
import { inTime } from '@shared/connection/in-time';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import { COUNTRY_OPTIONS } from '@shared/type/country';
import type { Translate } from '@shared/type/translate';
import { NetworkUtils } from '@shared/utils/network-utils';
import type { AbstractIbn } from './abstract-ibn';
import type { Person, SummaryRow } from './answers';
import { store } from './store';

/** An interface is read and written back whole: of two changes at once, the later would undo the earlier. */
const lastNetworkChange = new WeakMap<Edge, Promise<boolean>>();

export class IbnUtils {
  static addIbnToSessionStorage({ systemId, answers }: AbstractIbn): void {
    // JSON drops answers that are undefined, so they are absent when this is read back.
    store.write('ibn', JSON.stringify({ systemId, ...answers }));
  }

  /** `address` is like "192.168.1.49/30". Never fails: tells whether the interface has the address afterwards. */
  static addIpAddress(interfaceName: string, address: string, edge: Edge, websocket: Websocket): Promise<boolean> {
    // The first change for an edge finds no promise and starts right away.
    const change = Promise.resolve(lastNetworkChange.get(edge))
      .then(() => addAddress(interfaceName, address, edge, websocket))
      .catch(failure => {
        console.warn(`Unable to add the address [${address}]`, redact(failure));
        return false;
      });
    // Set in the same run as the lookup above, without an await between them, or two calls could
    // queue behind the same change.
    lastNetworkChange.set(edge, change);
    return change;
  }

  static getCountryLabel(country: string | undefined, translate: Translate): string {
    return COUNTRY_OPTIONS(translate).find(({ value }) => value === country)?.label ?? '';
  }

  /** A person as rows of the summary. */
  static fillData(person: Person, category: Category, translate: Translate): SummaryRow[] {
    const row = (name: string, value: string | undefined) => ({ label: translate.instant(`Register.Form.${name}`), value });
    // A private customer gets no company row, even if a name was entered.
    const hasCompany = category === Category.INSTALLER || (category === Category.CUSTOMER && person.isCorporateClient);
    return [
      ...(hasCompany ? [row('company', person.companyName)] : []),
      row('lastname', person.lastName),
      row('firstname', person.firstName),
      row('street', person.street),
      row('zip', person.zip),
      row('city', person.city),
      row('country', IbnUtils.getCountryLabel(person.country, translate)),
      row('email', person.email),
      ...(person.phone ? [row('phone', person.phone)] : []),
    ];
  }

  static removePrefix(serialNumber: string, prefix: string): string {
    return serialNumber.startsWith(prefix) ? serialNumber.slice(prefix.length) : serialNumber;
  }
}

async function addAddress(interfaceName: string, addressWithPrefix: string, edge: Edge, websocket: Websocket): Promise<boolean> {
  const settings = (await inTime(edge.askComponent(websocket, HOST, new GetNetworkConfigRequest()))).interfaces[interfaceName];
  if (!settings) {
    console.warn(`Network interface with name ''${interfaceName}'' was not found.`);
    return false;
  }
  const [address, prefixLength] = addressWithPrefix.split('/');
  const present = settings.addresses ?? [];
  // Only the address is compared: one that is present with another mask counts as there, and
  // nothing is sent.
  if (!present.some(other => other.address === address)) {
    const added = { label: '', address, subnetmask: NetworkUtils.getSubnetmaskAsString(Number(prefixLength)) };
    // The existing addresses are sent along because the list is written as a whole. Under DHCP the
    // gateway and DNS are cleared; otherwise they stay as read.
    const changed = { ...settings, ...(settings.dhcp && { gateway: null, dns: null }), addresses: [...present, added] };
    await inTime(edge.askComponent(websocket, HOST, new SetNetworkConfigRequest({ interfaces: { [interfaceName]: changed } })));
  }
  return true;
}
