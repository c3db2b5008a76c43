import { createVerify } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { DOCUMENTS, type Settings, settings as UNSET } from '../src/environments/settings.ts';

const EDITIONS = ['tirvane', 'lumbrel', 'ardenix'];
const PEERS = ['backend', 'edge'];

/** What the texts of a setting must be, by its name. The first rule that fits holds. */
const RULES = [
  { of: /Host$/, valid: /^[\w.-]+(:\d+)?$/, must: 'be a host such as "example.com" or "example.com:8443", without scheme and path' },
  {
    of: /^appPageOrigins$/,
    valid: /^https?:\/\/[\w.-]+(:(\d+|\*))?$/,
    must: 'hold origins such as "https://apps.example.com", without path',
  },
  { of: /^packageServer$/, valid: /^https:\/\/[\w.-]+(:\d+)?(\/\S*)?$/, must: 'be an address that begins with "https://"' },
  // The client's own host may pass requests on to the status service.
  { of: /^statusApi$/, valid: /^(\/(?!\/)|https?:\/\/[\w.-]+)\S*$/, must: 'be an address such as "https://example.com/" or "/"' },
  {
    of: /Url$|^statusPage$|^appStore|^documents\./,
    valid: /^https?:\/\/[\w.-]+(:\d+)?([/?#]\S*)?$/,
    must: 'be a whole address such as "https://example.com/page"',
  },
];

/** The texts of a setting. Those of a record bear its keys behind the setting's name. */
function textsOf(name: string, value: unknown): [name: string, text: string][] {
  if (Array.isArray(value)) {
    return value.map(text => [name, String(text)]);
  }
  return typeof value === 'object' && value
    ? Object.entries(value).map(([key, text]) => [`${name}.${key}`, String(text)])
    : [[name, String(value)]];
}

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

export function readSettings(file: string): Partial<Settings> {
  const settings: unknown = JSON.parse(readFileSync(file, 'utf8'));
  if (kindOf(settings) !== 'object') {
    throw new Error('It must hold one record.');
  }
  return settings as Partial<Settings>;
}

/** A site hands it to `base64 -d` and `openssl dgst`, which know neither line breaks in a word of the shell nor each kind of key. */
function canVerify(packageKey: string): boolean {
  const key = Buffer.from(packageKey, 'base64');
  try {
    createVerify('sha256').verify({ key, format: 'der', type: 'spki' }, '');
    return key.toString('base64') === packageKey;
  } catch {
    return false;
  }
}

/** Settings that are of no use without another one. */
const PAIRS = [
  ['demoUsername', 'demoPassword'],
  ['packageServer', 'packageKey'],
] as const;

/** A slip here would build a client that works, but talks to the wrong host. */
export function findFaults(edition: string, peer: string, settings: object): string[] {
  const unknown = (what: string, name: string, valid: readonly string[]) =>
    valid.includes(name) ? [] : [`There is no ${what} "${name}". There are: ${valid.join(', ')}`];
  const values: Partial<Settings> = settings;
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
      const strangers = name === 'documents' ? Object.keys(value as object).flatMap(key => unknown('document', key, DOCUMENTS)) : [];
      const slips = textsOf(name, value).flatMap(([place, text]) => {
        const rule = RULES.find(({ of }) => of.test(place));
        return text && rule && !rule.valid.test(text) ? [`The setting "${place}" must ${rule.must}.`] : [];
      });
      return [...strangers, ...slips];
    }),
    ...PAIRS.flatMap(([name, other]) => (values[name] && !values[other] ? [`The setting "${name}" needs "${other}".`] : [])),
    ...(values.packageKey && !canVerify(values.packageKey)
      ? ['The setting "packageKey" must be a public key for "openssl dgst", such as RSA or EC: DER, as Base64 in one line.']
      : []),
  ];
}
