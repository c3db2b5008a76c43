import { Pipe, type PipeTransform } from '@angular/core';

/** The members of an object as a list, in its own order. What is no object stays as it is. */
@Pipe({ name: 'keys' })
export class KeysPipe implements PipeTransform {
  transform<T>(value: Readonly<Record<string, T>>): { key: string; value: T }[];
  transform<T>(value: T): T;
  transform(value: unknown): unknown {
    return value ? Object.entries(value).map(([key, value]) => ({ key, value })) : value;
  }
}
