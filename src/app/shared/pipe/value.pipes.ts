import { Pipe, type PipeTransform } from '@angular/core';

/** For lines that are handed their converter. Impure, since the separators follow the language while the value stays. */
@Pipe({ name: 'converter', pure: false })
export class ConverterPipe implements PipeTransform {
  transform<V>(value: V, converter: (value: V) => string): string {
    return converter(value);
  }
}

/** The entries of a record in its own order, which Angular's `keyvalue` would sort. */
@Pipe({ name: 'keys' })
export class KeysPipe implements PipeTransform {
  transform<V>(record: Record<string, V>): { key: string; value: V }[];
  transform<V, Missing>(record: Record<string, V> | Missing): { key: string; value: V }[] | Missing;
  transform(record: object | null | undefined): unknown {
    return record && Object.entries(record).map(([key, value]) => ({ key, value }));
  }
}

@Pipe({ name: 'typeof' })
export class TypeofPipe implements PipeTransform {
  transform(value: unknown): string {
    return typeof value;
  }
}
