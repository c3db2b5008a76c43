import { Component, effect, ElementRef, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { unitvalue } from '@shared/format/unitvalue';
import { drawMonitor, type Ring, type Wording } from './monitor';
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
    // What the page has shown before the framework came stays until there are values to go on with, and its words until the texts are there.
    const early = document.querySelector('#ring b')?.closest<Ring>('#ring');
    place.innerHTML = early?.innerHTML ?? '';
    let isEarly = !!early;
    const ownWording: Wording = { text: key => translate.instant(key), value: unitvalue };
    let wording = early?.wording ?? ownWording;
    effect(() => {
      // Another language changes the texts alone.
      translate.currentLang();
      if (!translate.isLoading()) {
        wording = ownWording;
      }
      const sections = this.sections();
      isEarly &&= this.isLoading() && sections.every(({ power }) => power == null);
      if (!isEarly) {
        drawMonitor(place, sections, this.isLoading(), wording);
      }
    });
  }
}
