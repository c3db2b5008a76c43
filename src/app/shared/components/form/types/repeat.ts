import { Component } from '@angular/core';
import { FieldArrayType, type FieldArrayTypeConfig, FormlyField, type FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import add from 'ionicons-svg/add.svg' with { loader: 'text' };
import trash from 'ionicons-svg/trash.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** A list whose entries the user adds and removes. */
@Component({
  selector: 'ax-repeat-type',
  imports: [FormlyField, Icon, TranslatePipe],
  templateUrl: './repeat.html',
  styleUrl: './repeat.css',
})
export class RepeatTypeComponent extends FieldArrayType {
  constructor() {
    super();
    addIcons({ add, trash });
  }

  /** Rows of single values stay with their entries, and the cursor with its row, also when a save brings others above it. */
  override onPopulate(field: FieldArrayTypeConfig): void {
    const rows = field.fieldGroup ?? [];
    const entries: unknown[] = Array.isArray(field.model) ? field.model : [];
    if (rows.some(row => row.fieldGroup) || rows.every((row, index) => isRowOf(row, entries[index]))) {
      super.onPopulate(field);
      return;
    }
    const left = [...rows];
    const known = entries.map(entry => {
      const index = left.findIndex(row => isRowOf(row, entry));
      return index < 0 ? undefined : left.splice(index, 1)[0];
    });
    field.fieldGroup = known.filter(row => !!row);
    const count = field.fieldGroup.length;
    super.onPopulate(field);
    const added = field.fieldGroup.slice(count);
    field.fieldGroup = known.map((row, index) => Object.assign(row ?? added.shift()!, { key: `${index}` }));
    // They take their new places there one after another.
    field.formControl.clear({ emitEvent: false });
  }

  /** Puts an empty entry right after the one at this position; -1 is the top of the list. */
  override add(position = -1): void {
    super.add(Number(position) + 1);
  }
}

function isRowOf({ formControl }: FormlyFieldConfig, entry: unknown): boolean {
  // An entry that is no number is one all the same.
  return Object.is(formControl?.value ?? null, entry ?? null);
}
