import { Component, effect, ElementRef, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { unitvalue } from '@shared/format/unitvalue';
import { drawMonitor } from './monitor';
import type { Section } from './sections';

/** The place of the monitor on the live screen. */
@Component({
  selector: 'ax-energy-monitor-chart',
  template: '',
  styleUrl: './energy-monitor-chart.css',
})
export class EnergymonitorChartComponent {
  readonly sections = input.required<readonly Section[]>();
  readonly isLoading = input(false);

  constructor() {
    const place = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const translate = inject(TranslateService);
    // What the page has shown before the framework came stays until there are values to go on with, and the words for them.
    const early = document.querySelector('#ring:has(b)');
    place.innerHTML = early?.innerHTML ?? '';
    let isEarly = !!early;
    effect(() => {
      // Another language changes the texts alone.
      translate.currentLang();
      const sections = this.sections();
      isEarly &&= translate.isLoading() || (this.isLoading() && sections.every(({ power }) => power == null));
      if (!isEarly) {
        drawMonitor(place, sections, this.isLoading(), { text: key => translate.instant(key), value: unitvalue });
      }
    });
  }
}
