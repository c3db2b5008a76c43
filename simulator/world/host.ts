import type { JsonObject } from '../json.ts';

/** The computer on which an Edge runs. */
export interface Host {
  interfaces: Record<string, JsonObject>;
  /** What the maker offers. Without it the Edge's own version is the newest. */
  latestVersion?: string;
  /** Such a host can't be updated from outside. */
  isWindows?: boolean;
  rootPassword: string;
  /** How long an update runs, and how long the Edge is away when it restarts. A new figure holds for what is under way, too. */
  updateMs: number;
  awayMs: number;
  /** Since when an update runs, on the clock of this machine. */
  updatingSince?: number;
}

export const USUAL_HOST: Host = {
  interfaces: {
    eth0: { dhcp: true, linkLocalAddressing: true, gateway: null, dns: null, metric: 1024, addresses: [] },
    eth1: {
      dhcp: false,
      linkLocalAddressing: false,
      gateway: '10.4.0.254',
      dns: '10.4.0.254',
      metric: 2048,
      addresses: [
        { label: '', address: '192.168.25.10', subnetmask: '255.255.255.0' },
        { label: 'static', address: '10.4.0.1', subnetmask: '255.255.0.0' },
      ],
    },
  },
  rootPassword: 'demo-root',
  updateMs: 25_000,
  awayMs: 12_000,
};

const LOOK_MS = 100;

type ChangeRecord = (record: JsonObject) => void;

export function percentOfUpdate({ updatingSince = 0, updateMs }: Host): number {
  return Math.min(99, Math.floor((100 * (Date.now() - updatingSince)) / Math.max(1, updateMs)));
}

const UPDATE_LOG = ['Reading package lists', 'Downloading the packages', 'Checking their signatures', 'Unpacking', 'Setting up'];

/** What a running update has written so far. */
export function logOfUpdate(host: Host): string[] {
  return host.updatingSince === undefined ? [] : UPDATE_LOG.slice(0, 1 + Math.floor(percentOfUpdate(host) / 20));
}

/** Installs the newest version; the Edge restarts at the end. */
export async function update(host: Host, changeRecord: ChangeRecord): Promise<void> {
  host.updatingSince = Date.now();
  await pass(() => host.updateMs);
  await restart(host, changeRecord, host.latestVersion ? { version: host.latestVersion } : {});
}

export async function restart(host: Host, changeRecord: ChangeRecord, afterwards: JsonObject = {}): Promise<void> {
  changeRecord({ isOnline: false });
  await pass(() => host.awayMs);
  delete host.updatingSince;
  changeRecord({ ...afterwards, isOnline: true });
}

async function pass(duration: () => number): Promise<void> {
  const start = Date.now();
  do {
    await new Promise(resolve => setTimeout(resolve, LOOK_MS).unref());
  } while (Date.now() - start < duration());
}
