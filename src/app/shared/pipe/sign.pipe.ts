import { Pipe, type PipeTransform } from '@angular/core';

/** Turns the sign of a value. */
@Pipe({ name: 'sign' })
export class SignPipe implements PipeTransform {
  transform(value: number): number {
    return -value;
  }
}
