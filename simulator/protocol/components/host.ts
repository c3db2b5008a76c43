/*
 * Plays the machine that an Edge runs on: its system update, its restart, its network interfaces
 * and its shell. Updates and restarts are started without waiting for them and end in NoAnswer
 * instead of a result, so a client learns about progress by asking for the update state. That
 * state is worked out afresh from the host and the record each time.
 */
import { isIPv4 } from 'node:net';
import { CODE, NoAnswer, PeerError } from '../../errors.ts';
import { isObject, type Json, type JsonObject } from '../../json.ts';
import type { Edge } from '../../world/edge.ts';
import { logOfUpdate, percentOfUpdate, restart, update } from '../../world/host.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';
import { answerCommand } from './shell.ts';

const INTERFACE_SETTINGS = ['dhcp', 'linkLocalAddressing', 'gateway', 'dns', 'metric', 'addresses'];

/**
 * The answer has exactly one of the keys running, updated and available, and executeSystemUpdate
 * decides by them. A running update is looked at before the versions, so it is reported whatever
 * they say.
 */
function updateStateOf({ host, record: { version = '0.0.0' } }: Edge): JsonObject {
  if (host.isWindows) {
    throw new PeerError(CODE.refused, 'ExecuteSystemCommandRequest is not implemented for Windows');
  }
  if (host.updatingSince !== undefined) {
    return { running: { percentCompleted: percentOfUpdate(host), logs: logOfUpdate(host) } };
  }
  // Without a known latest version the installed one stands in for it, and the Edge counts as
  // updated.
  const { latestVersion = version } = host;
  return latestVersion === version ? { updated: { version } } : { available: { currentVersion: version, latestVersion } };
}

function isIp(value: Json | undefined): boolean {
  return typeof value === 'string' && isIPv4(value);
}

/** A record, or the older form: a text with the length of its prefix. */
function isAddress(entry: Json): boolean {
  // Of a text, the part before the slash is tested. If the slash or the one or two digits after it
  // are missing, the match is null, isIp gets undefined and the entry is refused.
  return isObject(entry)
    ? typeof entry['label'] === 'string' && isIp(entry['address']) && isIp(entry['subnetmask'])
    : isIp(/^(.*)\/\d\d?$/.exec(String(entry))?.[1]);
}

/** Keeps what an interface has, and takes no notice of anything else. */
function checkedSettings(edge: Edge, name: string, settings: Json): JsonObject {
  if (!Object.hasOwn(edge.host.interfaces, name) || !isObject(settings)) {
    throw new PeerError(CODE.refused, `Network interface [${name}] does not exist`);
  }
  const { gateway, dns, addresses = [] } = settings;
  // A gateway or dns that is missing, null or empty is accepted, and missing addresses count as an
  // empty list.
  if ([gateway, dns].some(ip => ip && !isIp(ip)) || !Array.isArray(addresses) || !addresses.every(isAddress)) {
    throw new PeerError(CODE.invalidParams, `Network interface [${name}] was given something that is no IPv4 address`);
  }
  return Object.fromEntries(Object.entries(settings).filter(([setting]) => INTERFACE_SETTINGS.includes(setting)));
}

export const HOST: Record<string, EdgeMethod> = {
  getSystemUpdateState: forRole('owner', {}, ({ edge }) => updateStateOf(edge)),

  executeSystemUpdate: forRole('owner', { isDebug: 'flag' }, ({ edge, changeRecord }) => {
    // Only the state available gets past both checks below; an Edge that is up to date gets its
    // state back at once.
    const state = updateStateOf(edge);
    if (state['running']) {
      throw new PeerError(CODE.refused, 'An update is running already');
    }
    if (state['updated']) {
      return state;
    }
    // Deliberately not awaited: the update goes on while the request ends without an answer.
    void update(edge.host, changeRecord);
    throw new NoAnswer();
  }),

  executeSystemRestart: forRole('owner', { type: 'text' }, ({ edge, changeRecord }) => {
    void restart(edge.host, changeRecord);
    throw new NoAnswer();
  }),

  getNetworkConfig: forRole('installer', {}, ({ edge }) => ({ interfaces: edge.host.interfaces })),

  setNetworkConfig: forRole('installer', { interfaces: 'record' }, ({ edge }, { interfaces }) => {
    // All interfaces are checked before any is stored, so one bad entry throws and leaves the
    // whole network as it was.
    const checked = Object.entries(interfaces).map(([name, settings]) => [name, checkedSettings(edge, name, settings)]);
    // An interface that is named gets its settings replaced as a whole; the others stay untouched.
    Object.assign(edge.host.interfaces, Object.fromEntries(checked));
    return {};
  }),

  // Owners too: sites that are too old for update requests are updated through their shell.
  executeSystemCommand: forRole(
    'owner',
    { command: 'text', runInBackground: 'flag', timeoutSeconds: 'number', username: 'text', password: 'text' },
    (call, { command, password }) => {
      if (password && password !== call.edge.host.rootPassword) {
        throw new PeerError(CODE.refused, 'su: Authentication failure');
      }
      // The empty lists come first, so both are present even if the command fills one or neither.
      return { stdout: [], stderr: [], ...answerCommand(command, call) };
    },
  ),
};
