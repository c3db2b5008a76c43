import { Component } from '@angular/core';
import { FieldArrayType, FormlyField } from '@ngx-formly/core';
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

  /** Puts an empty entry right after the one at this position; -1 is the top of the list. */
  override add(position = -1): void {
    super.add(Number(position) + 1);
  }
}
