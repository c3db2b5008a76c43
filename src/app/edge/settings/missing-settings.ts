import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { settings } from '@environments/settings';
import { missingSettings } from './shell-commands';

/** Tells why no update script can be run, if that is so. */
@Component({
  selector: 'ax-missing-settings',
  imports: [TranslatePipe],
  template: `
    @if (names) {
      <p class="note stop">{{ 'SETTINGS.SYSTEM_UPDATE.MISSING_SETTINGS' | translate: { names } }}</p>
    }
  `,
})
export class MissingSettings {
  protected readonly names = missingSettings(settings).join(', ');
}
