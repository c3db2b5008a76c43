import type { Value } from '@shared/type/value';

/** To the nearest fifth: the style class "storage-40" fills two of the five segments of the storage's icon. */
export function getStorageSocSegment(soc: Value): string {
  return String(Math.round((soc ?? 0) / 20) * 20);
}
