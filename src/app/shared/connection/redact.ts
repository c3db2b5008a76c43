import type { EdgeConfigSource, FactoryProperty } from '@shared/edge/edge-config';

const SECRET_NAME = /passw|token|secret|api.?key|credential|^command$/i;

/** Methods whose params and results are never written: logins, registration, command lines, OAuth. */
const SILENT_METHODS = new Set([
  'authenticateWithPassword',
  'authenticateWithToken',
  'registerUser',
  'executeSystemCommand',
  'initiateConnect',
  'connect',
]);

const MASK = '***';

// Shorter ones could be a part of any word.
const SHORTEST_KNOWN_SECRET = 6;

/** What was sent as a secret since the start, and what is written in its place. A peer may repeat it where no name gives it away. */
const knownSecrets = new Map<string, string>();

/** The ids of properties that a factory has called passwords. */
const passwordIds = new Set<string>();

export function isSilent(method: string): boolean {
  return SILENT_METHODS.has(method);
}

export function isSecretName(name: string): boolean {
  return SECRET_NAME.test(name);
}

/** Its name need not tell what it is. */
export function isPassword({ schema }: FactoryProperty): boolean {
  return (schema?.['templateOptions'] as { type?: string } | undefined)?.type === 'password';
}

/** From now on its values count as secrets, however short they are. */
export function rememberIfPassword(property: FactoryProperty): void {
  if (isPassword(property)) {
    passwordIds.add(property.id);
  }
}

/** The one way to the console, to `logMessage` and into error texts: a copy without secrets. */
export function redact(value: unknown): unknown {
  if (value instanceof Error) {
    // Only Chromium begins the stack with the message.
    const { stack = '', message } = value;
    return redactText(stack.includes(message) ? stack : `${value}\n${stack}`);
  }
  const text = JSON.stringify(value, function (this: Record<string, unknown>, name, member) {
    if (isSecret(this, name) || (name === 'params' && isSilent(String(this['method'])))) {
      return MASK;
    }
    if (name === 'components' && this['factories']) {
      return withoutPasswords(this as unknown as EdgeConfigSource);
    }
    return typeof member === 'string' ? redactText(member) : member;
  });
  return text === undefined ? value : JSON.parse(text);
}

export function redactText(text: string): string {
  for (const [secret, mask] of knownSecrets) {
    text = text.replaceAll(secret, () => mask);
  }
  return text;
}

/** Looks through an outgoing message, before anybody can write about it. */
export function rememberSecrets(message: unknown): void {
  JSON.stringify(message, function (this: Record<string, unknown>, name, member) {
    if (isSecret(this, name) && typeof member === 'string' && member.length >= SHORTEST_KNOWN_SECRET) {
      knownSecrets.set(member, name === 'command' ? maskArguments(member) : MASK);
    }
    return member;
  });
}

/** Which program a command line starts may be told: "Command [systemctl ***] timed out". */
function maskArguments(command: string): string {
  const [, program = '', rest = command] = /^\s*([\w./-]+(?:\s+|$))(.*)$/s.exec(command) ?? [];
  return program + (rest && MASK);
}

function withoutPasswords({ components, factories }: EdgeConfigSource): object {
  const entries = Object.entries(components ?? {}).map(([id, component]) => {
    const masks = factories[component?.factoryId]?.properties?.filter(isPassword).map(property => [property.id, MASK]) ?? [];
    return [id, { ...component, properties: { ...component?.properties, ...Object.fromEntries(masks) } }];
  });
  return Object.fromEntries(entries);
}

/** A member with a telling name, the value of a component's property {name, value} with one, or what an OAuth provider has answered. */
function isSecret(owner: Record<string, unknown>, name: string): boolean {
  const isOAuthAnswer = (name === 'code' || name === 'state') && 'identifier' in owner;
  const propertyId = name === 'value' ? String(owner['name'] ?? '') : '';
  return isOAuthAnswer || isSecretName(name) || isSecretName(propertyId) || passwordIds.has(propertyId);
}
