import { Component, computed, signal } from '@angular/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { ChartOptionsComponent } from '@shared/components/chart/chart-options';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { StorageChart } from './storage-chart';
import { getChargerComponents, getEssComponents } from './storage-chart-data';

/** The state of charge and the power of the storage systems: each in a chart of its own, or all in one. */
@Component({
  selector: 'ax-storage-page',
  imports: [CHART_PAGE_COMPONENTS, ChartOptionsComponent, Icon, StorageChart],
  templateUrl: './storage-page.html',
  styles: `
    .signs {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--ax-space-3);
      padding: var(--ax-space-2) var(--ax-space-2) var(--ax-space-4);
      color: var(--ax-card-text);
      font: var(--ax-type-small);
    }
    ax-icon {
      flex: none;
      font-size: var(--ax-icon);
    }
  `,
})
export class StorageChartOverviewComponent extends AbstractHistoryChartOverview {
  protected readonly showPhases = signal(false);
  protected readonly showTotal = signal(false);
  protected readonly essComponents = computed(() => getEssComponents(this.config));
  protected readonly chargerComponents = computed(() => getChargerComponents(this.config));

  constructor() {
    super();
    addIcons({ informationCircleOutline });
  }
}
