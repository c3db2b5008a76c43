import { Pipe, type PipeTransform } from '@angular/core';

/** For lines that are handed their converter. */
@Pipe({ name: 'converter' })
export class ConverterPipe implements PipeTransform {
  transform<V>(value: V, converter: (value: V) => string): string {
    return converter(value);
  }
}

@Pipe({ name: 'sign' })
export class SignPipe implements PipeTransform {
  transform(value: number): number {
    return value * -1;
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

@Pipe({ name: 'isclass' })
export class IsclassPipe implements PipeTransform {
  transform(value: unknown, classname: string): boolean {
    const name = (value as { class?: string } | null | undefined)?.class;
    return !!name && name === classname;
  }
}

/** "Controller.Ess.GridOptimizedCharge" becomes "GridOptimizedCharge". */
@Pipe({ name: 'classname' })
export class ClassnamePipe implements PipeTransform {
  transform(name: string): string {
    return name.slice(name.lastIndexOf('.') + 1);
  }
}
