/* All that a chart page needs, in one import. */
import { TranslatePipe } from '@ngx-translate/core';
import { FooterNavigationComponent } from '@shared/components/footer/footer-navigation';
import { ChartPageFrame } from './chart-page-frame';

export { AbstractHistoryChartOverview } from './abstract-history-chart-overview';

// The compiler looks for the members of a list in the file that has the list.
export { ChartPageFrame, FooterNavigationComponent };

export const CHART_PAGE_COMPONENTS = [ChartPageFrame, FooterNavigationComponent, TranslatePipe] as const;
