import type { FactoryProperty } from '@shared/edge/edge-config';
import { isPassword, isSecretName } from '@shared/connection/redact';
import { propertyText } from '../property-text';

const HIDDEN_KEYS = ['alias', '_lastChangeBy', '_lastChangeAt', 'enabled', ':org.apache.felix.configadmin.revision:'];
const MASK = '••••••••';

/** The lines of a component's details. Guests read them too: a password is masked, and so is what is named like one. */
export function shownProperties(values: Readonly<Record<string, unknown>>, definitions: readonly FactoryProperty[] = []): string[] {
  return Object.entries(values)
    .filter(([key]) => !HIDDEN_KEYS.includes(key) && !key.endsWith('.target'))
    .map(([key, value]) => {
      const definition = definitions.find(({ id }) => id === key);
      const text = propertyText(value);
      const isSecret = isSecretName(key) || (definition && isPassword(definition));
      return `${key}: ${text && isSecret ? MASK : text}`;
    });
}
