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

/** What the site reads goes before what was typed. But a correction stays for as long as the site reads the same as when it was made. */
export function takeReading(
  read: Record<string, string>,
  typed: Record<string, string> = {},
  corrected: Record<string, string> = {},
): Record<string, string> {
  const news = Object.entries(read).filter(([key, number]) => !typed[key] || number !== corrected[key]);
  return { ...typed, ...Object.fromEntries(news) };
}
