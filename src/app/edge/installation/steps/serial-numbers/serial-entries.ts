import type { SerialNumber } from '../../answers';
import type { SerialNumberForm } from '../../systems/storage-system-ibn';

type Tower = Pick<SerialNumberForm, 'fieldSettings' | 'model'>;

/** One entry for each field, in their order: the protocol finds the towers by counting. */
export function extractSerialNumbers({ fieldSettings, model }: Tower): SerialNumber[] {
  return fieldSettings.map(({ key, props = {} }) => ({ label: props.label ?? '', value: `${props['prefix'] ?? ''}${model[String(key)]}` }));
}

/** The labels of all entries of one tower that share their number with another. */
export function duplicatesOf(entries: readonly SerialNumber[]): string[] {
  return entries.filter(entry => entries.some(other => other !== entry && other.value === entry.value)).map(({ label }) => label);
}
