import { Component, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { unitvalue } from '@shared/format/unitvalue';
import { getStorageSocSegment } from '@shared/format/value-texts';
import { getArc, getArrow, getChevron } from './drawing';
import type { Section } from './sections';
import { Icon } from '@shared/components/icon/icon';

/** A ring of four quarters around a centre that all energy flows through. */
@Component({
  selector: 'ax-energy-monitor-chart',
  imports: [Icon, TranslatePipe],
  templateUrl: './energy-monitor-chart.html',
  styleUrl: './energy-monitor-chart.css',
})
export class EnergymonitorChartComponent {
  readonly sections = input.required<readonly Section[]>();
  readonly isLoading = input(false);

  protected readonly getArc = getArc;
  protected readonly getArrow = getArrow;
  protected readonly getChevron = getChevron;
  private readonly translate = inject(TranslateService);

  protected getPowerText({ power }: Section): string {
    return power == null ? '' : unitvalue(power, 'kW');
  }

  /** The class that fills the storage's icon. */
  protected getSocStyle({ soc }: Section): string {
    return soc === undefined ? '' : `storage-${getStorageSocSegment(soc)}`;
  }

  /** The picture in words, for those who don't see it. */
  protected describe(): string {
    const sections = this.sections().filter(({ power }) => power != null);
    const words = sections.map(section => {
      const soc = section.soc == null ? '' : `, ${unitvalue(section.soc, '%')}`;
      return `${this.translate.instant(section.name)} ${this.getPowerText(section)}${soc}`;
    });
    return [this.translate.instant('Edge.Index.Energymonitor.title'), ...words].join('; ');
  }
}
