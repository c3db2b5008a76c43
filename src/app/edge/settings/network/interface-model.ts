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
export const MAIN_ADDRESS = ['dhcp', 'ip', 'subnetmask', 'gateway'];

const WITHOUT_STATIC_SETTINGS = { gateway: null, dns: null, ip: null, subnetmask: null };

export function addressToText(entry: IpAddress | string): string {
  return typeof entry === 'string' ? entry : `${entry.address}/${NetworkUtils.getCidrFromSubnetmask(entry.subnetmask)}`;
}

export function toModel(given: GivenInterface): InterfaceModel {
  const isMain = (entry: IpAddress | string): entry is IpAddress => typeof entry !== 'string' && entry.label === STATIC_LABEL;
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

/** What goes to the site; null if one of the further addresses is none. The model stays as it is. A metric that the user has emptied is 0. */
export function toSettings(model: InterfaceModel, isMetricTyped = false): NetworkInterface | null {
  const addresses: IpAddress[] = [];
  for (const entry of model.addressesList) {
    if (!entry || !ADDRESS_WITH_PREFIX.test(entry)) {
      return null;
    }
    const [address, prefix] = entry.split('/');
    addresses.push({ label: NO_LABEL, address, subnetmask: NetworkUtils.getSubnetmaskAsString(Number(prefix)) });
  }
  if (!model.dhcp && model.ip && model.subnetmask) {
    addresses.push({ label: STATIC_LABEL, address: model.ip, subnetmask: model.subnetmask });
  }
  const metric = isMetricTyped ? Number(model.metric) : model.metric;
  return { ...model, ...(model.dhcp && WITHOUT_STATIC_SETTINGS), metric, addresses };
}

/** For the plain form, which shows all addresses as texts: those that the user has left alone go back as they came. */
export function toPlainSettings(model: NetworkInterface<string>, given: GivenInterface): GivenInterface {
  const untouched = [...(given.addresses ?? [])];
  const asGiven = (text: string) => {
    const index = untouched.findIndex(entry => addressToText(entry) === text);
    return index < 0 ? text : untouched.splice(index, 1)[0];
  };
  return { ...model, ...(model.dhcp && { gateway: null, dns: null }), addresses: model.addresses?.map(asGiven) };
}
