import { Component, computed, signal } from '@angular/core';
import { ChartOptionsComponent } from '@shared/components/chart/chart-options';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { ChartNote } from '../../chart-note';
import { StorageChart } from './storage-chart';
import { getChargerComponents, getEssComponents } from './storage-chart-data';

/** The state of charge and the power of the storage systems: each in a chart of its own, or all in one. */
@Component({
  selector: 'ax-storage-page',
  imports: [CHART_PAGE_COMPONENTS, ChartNote, ChartOptionsComponent, StorageChart],
  templateUrl: './storage-page.html',
})
export class StorageChartOverviewComponent extends AbstractHistoryChartOverview {
  protected override readonly showTotal = signal(false);
  protected readonly essComponents = computed(() => getEssComponents(this.config));
  protected readonly chargerComponents = computed(() => getChargerComponents(this.config));
}
