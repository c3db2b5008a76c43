import type { IpAddress, NetworkInterface } from '@shared/jsonrpc/host';
import { NetworkUtils } from '@shared/utils/network-utils';

const STATIC_LABEL = 'static';
const NO_LABEL = '';

const NUMBER = '(?:25[0-5]|2[0-4]\\d|[01]?\\d?\\d)';
const ADDRESS_WITH_PREFIX = new RegExp(`^${NUMBER}(?:\\.${NUMBER}){3}/(?:3[0-2]|[0-2]?\\d)$`);

/** An interface as any Edge gives it. */
export type GivenInterface = NetworkInterface<IpAddress | string>;

/** An interface as its form edits it: the main address apart, the others as texts. */
export interface InterfaceModel extends Omit<GivenInterface, 'metric'> {
  ip?: string | null;
  subnetmask?: string | null;
  addressesList: (string | undefined)[];
  metric: number | null;
  advancedMode?: boolean;
}

/** One person's address with another's gateway can cut a site off. */
export const MAIN_ADDRESS = ['dhcp', 'ip', 'subnetmask', 'gateway', 'dns'];

const NO_SERVERS = { gateway: null, dns: null };

const isMain = (entry: IpAddress | string): entry is IpAddress => typeof entry !== 'string' && entry.label === STATIC_LABEL;

export function addressToText(entry: IpAddress | string): string {
  return typeof entry === 'string' ? entry : `${entry.address}/${NetworkUtils.getCidrFromSubnetmask(entry.subnetmask)}`;
}

export function toModel(given: GivenInterface): InterfaceModel {
  const addresses = given.addresses ?? [];
  const main = addresses.findLast(isMain);
  return {
    dhcp: true,
    metric: 1024,
    ...given,
    ...(main && { ip: main.address, subnetmask: main.subnetmask }),
    addressesList: addresses.filter(entry => !isMain(entry)).map(addressToText),
  };
}

/**
 * What goes to a site that holds `present`; null if one of the further addresses is none. What the form doesn't show stays as it is there:
 * it may be the only way to reach the site. Only whoever switches DHCP on does away with the main address.
 */
export function toSettings(model: InterfaceModel, present: GivenInterface): GivenInterface | null {
  const { dhcp, ip, subnetmask, addressesList } = model;
  if (!addressesList.every(entry => entry && ADDRESS_WITH_PREFIX.test(entry))) {
    return null;
  }
  const { dhcp: hadDhcp, gateway, dns, addresses = [] } = toModel(present);
  const hidden = addresses.filter(isMain);
  const main = hidden.pop();
  const typed = ip && subnetmask ? { ...main, label: STATIC_LABEL, address: ip, subnetmask } : undefined;
  const [kept, servers] = hadDhcp ? [main, { gateway, dns }] : [undefined, NO_SERVERS];
  const further = leaveUntouched(
    addressesList as string[],
    addresses.filter(entry => !isMain(entry)),
    toRecord,
  );
  return {
    ...model,
    ...(dhcp && { ...servers, ip: null, subnetmask: null }),
    // The user has emptied it.
    metric: model.metric ?? (present.metric === null ? null : 0),
    addresses: [...further, ...hidden, (dhcp ? kept : typed) ?? []].flat(),
  };
}

/** For the plain form, which shows all addresses as texts. */
export function toPlainSettings(model: NetworkInterface<string>, present: GivenInterface): GivenInterface {
  const { dhcp: hadDhcp, gateway, dns, addresses = [] } = present;
  return {
    ...model,
    ...(model.dhcp && (hadDhcp ? { gateway, dns } : NO_SERVERS)),
    addresses: model.addresses && leaveUntouched(model.addresses, addresses, text => text),
  };
}

/** The addresses that the user has left alone go back as they came. */
function leaveUntouched(texts: readonly string[], given: readonly (IpAddress | string)[], toNew: (text: string) => IpAddress | string) {
  const untouched = [...given];
  return texts.map(text => {
    const index = untouched.findIndex(entry => addressToText(entry) === text);
    return index < 0 ? toNew(text) : untouched.splice(index, 1)[0];
  });
}

function toRecord(text: string): IpAddress {
  const [address, prefix] = text.split('/');
  return { label: NO_LABEL, address, subnetmask: NetworkUtils.getSubnetmaskAsString(Number(prefix)) };
}
