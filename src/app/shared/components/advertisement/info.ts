/*
 * Shows a flat widget with the heading "Info" and a large icon, whose imported SVG the constructor
 * hands to `addIcons` so that the template can name it.
 */
import { Component } from '@angular/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { addIcons } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-info',
  imports: [FlatWidgetComponent],
  template: `<ax-flat-widget [title]="'Info'" [icon]="{ name: 'information-circle-outline', color: 'normal', size: 'large' }" />`,
})
export class InfoComponent {
  constructor() {
    addIcons({ informationCircleOutline });
  }
}
