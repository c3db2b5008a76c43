/*
 * Prepares what the template draws for each section, namely its arc, value text and style, and
 * describes the whole as one label. The host counts as a single image for screen readers, so
 * whatever they are to learn must be part of describe().
 */
import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { unitvalue } from '../../../shared/utils/unitvalue';
import { getStorageSocSegment } from '../../../shared/utils/value-texts';
import { getArc, getArrow, getChevron } from './drawing';
import type { Section } from './sections';

/** A ring of four quarters around a centre that the energy flows through. */
@Component({
  selector: 'ax-energymonitor-chart',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './energymonitor-chart.html',
  styleUrl: './energymonitor-chart.css',
  host: { role: 'img', '[attr.aria-label]': 'describe()' },
})
export class EnergymonitorChartComponent {
  readonly sections = input.required<Section[]>();
  readonly isLoading = input(false);

  protected readonly getArrow = getArrow;
  protected readonly getChevron = getChevron;
  private readonly translate = inject(TranslateService);

  protected getArc({ source, ratio }: Section): string {
    return getArc(ratio, source === 'grid' || source === 'storage');
  }

  protected getValueText({ power }: Section): string {
    // Null and undefined both give an empty text, while a power of 0 is a value and is shown.
    return power == null ? '' : unitvalue(power, 'kW');
  }

  protected getStyle({ source, soc }: Section): string {
    // A storage gets two names, so that it can be styled as a storage and by its charge: segment 3
    // gives "storage storage-3".
    return source === 'storage' ? `storage storage-${getStorageSocSegment(soc)}` : source;
  }

  /** The whole picture in words. */
  protected describe(): string {
    const flows = this.sections()
      .filter(({ power }) => power != null)
      .map(section => [
        this.translate.instant(section.name),
        this.getValueText(section),
        section.soc == null ? '' : unitvalue(section.soc, '%'),
      ]);
    // The title is wrapped in an array to pass through the same join as the sections. A missing
    // state of charge leaves a blank at the end, which trim() removes. If no power is known, the
    // title stands alone.
    return [[this.translate.instant('Edge.Index.Energymonitor.title')], ...flows].map(words => words.join(' ').trim()).join('; ');
  }
}
