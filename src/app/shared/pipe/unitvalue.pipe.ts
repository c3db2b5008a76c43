import { Pipe, type PipeTransform } from '@angular/core';
import { unitvalue } from '@shared/format/unitvalue';

/** Impure, since the separators follow the language while the value stays. */
@Pipe({ name: 'unitvalue', pure: false })
export class UnitvaluePipe implements PipeTransform {
  readonly transform = unitvalue;
}
