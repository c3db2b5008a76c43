import { Pipe, type PipeTransform } from '@angular/core';

/** Whether an object says of itself that it is of this class. */
@Pipe({ name: 'isclass' })
export class IsclassPipe implements PipeTransform {
  transform(value: unknown, className: string): boolean {
    const ownClass = typeof value === 'object' && (value as { class?: unknown } | null)?.class;
    return !!ownClass && ownClass === className;
  }
}
