/*
 * Shows an icon beside one or more paragraphs, whose keys the parent passes in and the template
 * translates.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** What one has to know to read the chart above it. */
@Component({
  selector: 'ax-chart-note',
  imports: [Icon, TranslatePipe],
  host: { class: 'info-line' },
  template: `
    <ax-icon name="alert-outline" color="primary" aria-hidden="true" />
    <div>
      @for (text of texts(); track text) {
        <p>{{ text | translate }}</p>
      }
    </div>
  `,
  styles: `
    :host {
      align-items: center;
      justify-content: center;
      max-width: 640px;
      margin: 0 auto var(--ax-space-3);
      font-size: 0.8125rem;
    }
  `,
})
export class ChartNote {
  /** The keys of its paragraphs. */
  readonly texts = input.required<readonly string[]>();

  constructor() {
    // The template asks for the icon by its name only, so the drawing has to be registered before
    // the first rendering. The constructor runs ahead of that.
    addIcons({ alertOutline });
  }
}
