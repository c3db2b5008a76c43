/**
 * Copies records, lists and dates through all levels. With a target, the copy is laid over what the target already holds:
 * so a site's own description of a field completes the client's.
 */
export function deepCopy<T>(source: T, target?: unknown): T {
  return copy(source, target) as T;
}

function copy(source: unknown, target: unknown): unknown {
  if (typeof source !== 'object' || source === null) {
    return source;
  }
  if (source instanceof Date) {
    const date = target instanceof Date ? target : new Date();
    date.setTime(source.getTime());
    return date;
  }
  if (Array.isArray(source)) {
    const list = Array.isArray(target) ? target : [];
    source.forEach((element, index) => (list[index] = copy(element, undefined)));
    return list;
  }
  if (!isRecord(source)) {
    throw new Error("Unable to copy obj! Its type isn't supported.");
  }
  const record = isRecord(target) ? target : {};
  for (const [key, value] of Object.entries(source)) {
    // Descriptions come from outside. Through this name they would reach every object of the client.
    if (key !== '__proto__') {
      record[key] = copy(value, record[key]);
    }
  }
  return record;
}

/** Not a map, a set or the like: their content would be lost. */
function isRecord(value: unknown): value is Record<string, unknown> {
  return Object.prototype.toString.call(value) === '[object Object]';
}
