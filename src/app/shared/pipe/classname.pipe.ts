/*
 * Shortens a dotted name for templates.
 */
import { Pipe, type PipeTransform } from '@angular/core';

/** "GridOptimizedCharge" of "Controller.Ess.GridOptimizedCharge". */
@Pipe({ name: 'classname' })
export class ClassnamePipe implements PipeTransform {
  transform(name: string): string {
    // Without a dot, lastIndexOf gives -1, and the slice from 0 keeps the name whole.
    return name.slice(name.lastIndexOf('.') + 1);
  }
}
