/*
 * Lets a template branch on the typeof a value; null gives 'object'.
 */
import { Pipe, type PipeTransform } from '@angular/core';

@Pipe({ name: 'typeof' })
export class TypeofPipe implements PipeTransform {
  transform(value: unknown): string {
    return typeof value;
  }
}
