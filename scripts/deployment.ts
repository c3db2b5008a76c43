import { readFileSync } from 'node:fs';
import { type Settings, settings as UNSET } from '../src/environments/settings.ts';

const EDITIONS = ['tirvane', 'lumbrel', 'ardenix'];
const PEERS = ['backend', 'edge'];
const HOST = /^[\w.-]+(:\d+)?$/;

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

export function readSettings(file: string): Partial<Settings> {
  return JSON.parse(readFileSync(file, 'utf8'));
}

/** A slip here would build a client that works, but talks to the wrong host. */
export function findFaults(edition: string, peer: string, settings: object): string[] {
  const unknown = (what: string, name: string, valid: string[]) =>
    valid.includes(name) ? [] : [`There is no ${what} "${name}". There are: ${valid.join(', ')}`];
  return [
    ...unknown('edition', edition, EDITIONS),
    ...unknown('peer', peer, PEERS),
    ...Object.entries(settings).flatMap(([name, value]) => {
      if (!Object.hasOwn(UNSET, name)) {
        return unknown('setting', name, Object.keys(UNSET));
      }
      const kind = kindOf(UNSET[name as keyof Settings]);
      if (kindOf(value) !== kind) {
        return [`The setting "${name}" must be of the type ${kind}.`];
      }
      return name.endsWith('Host') && value && !HOST.test(value)
        ? [`The setting "${name}" must be a host such as "example.com" or "example.com:8443", without scheme and path.`]
        : [];
    }),
  ];
}
