import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { FieldArrayType, FormlyField } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, trash } from 'ionicons/icons';

/** A list whose entries the user adds and removes. */
@Component({
  selector: 'ax-repeat-type',
  imports: [FormlyField, IonIcon, TranslatePipe],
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
