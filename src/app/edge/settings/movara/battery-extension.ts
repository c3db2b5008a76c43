/*
 * Simulates larger batteries for the price in the page's address and hands the outcome to the
 * constants, the chart and the table. An effect calls followAddress when the page is shown or a
 * navigation has ended: with a price it reloads the analysis, without one it leads to the page
 * that asks for it. The analysis notes the price before it asks the site and returns it along with
 * the result, so that an answer can be matched with the price now in force.
 */
import { Component, computed, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { Panel } from '@shared/components/panel/panel';
import { PossibleBatteryExtensionRequest, SimulationRequest, type SimulationResult } from '@shared/jsonrpc/simulation';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { toDateRange } from '@shared/utils/date-utils';
import { configOf } from '../load-config';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { MovaraConstantsComponent } from './movara-constants';
import { DetailComponent } from './battery-extension-detail';
import { analysisWindow } from './extensions';
import { GridBuyChartComponent } from './grid-buy-chart';
import { priceInAddress } from './price';

/**
 * Fills the children's required inputs while there is no outcome: the constants then leave out the
 * lines of the battery, and the table has no extension to show.
 */
const NO_RESULT: SimulationResult = { simulationData: [], charge: 0, discharge: 0 };
const PRODUCT_LABELS = { TIRVANE: 'Brana', Lumbrel: 'Pellora', Ardenix: '' };

/** What more battery modules would have saved in the past year, at the user's own price. */
@Component({
  selector: 'ax-battery-extension',
  imports: [DetailComponent, GridBuyChartComponent, MovaraConstantsComponent, Panel, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page width="normal" [loading]="analysis.isRunning() ? undefined : analysis">
      <ax-movara-constants
        [simulatedData]="analysis.value()?.result ?? NO_RESULT"
        [electricityPrice]="electricityPrice()"
        [description]="'SETTINGS.MOVARA.CONSTANTS_DESCRIPTION' | translate: product"
      />
      @if (analysis.isRunning() || result()) {
        <ax-panel [heading]="'SETTINGS.MOVARA.GRID_CONSUMPTION_TITLE' | translate: { date }">
          <ax-grid-buy-chart [simulatedData]="result()" [fromDate]="window.fromDate" [toDate]="window.toDate" />
        </ax-panel>
        <ax-battery-extension-detail [simulatedData]="result() ?? NO_RESULT" />
      }
    </ax-settings-page>
  `,
})
export class BatteryExtensionComponent {
  private readonly service = inject(Service);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly edge = ownEdge();

  protected readonly window = analysisWindow(new Date());
  protected readonly date = toDateRange(this.window.fromDate, this.window.toDate, this.service.translate);
  protected readonly product = { theme: environment.theme, label: PRODUCT_LABELS[environment.theme] };
  protected readonly NO_RESULT = NO_RESULT;
  /**
   * Set by simulate from the address, never by a child. It is the price that an outcome must match
   * to be shown.
   */
  protected readonly electricityPrice = signal<string | null>(null);
  protected readonly analysis = new Loading(() => this.simulate());
  /** Savings stand only beneath the price that they belong to. */
  protected readonly result = computed(() => {
    // If the outcome was reckoned with "30" and the price has become "35", this gives undefined
    // until the new answer is there. Both prices are compared as the texts from the address.
    const outcome = this.analysis.value();
    return outcome?.price === this.electricityPrice() ? outcome?.result : undefined;
  });

  constructor() {
    const isShown = isPageShown();
    // The site is asked as soon as the page is built, and each time it is shown: twice at first.
    pageEffect(() => {
      // The browser's way back may change nothing but the price.
      this.router.lastSuccessfulNavigation();
      // Read within the effect, so that showing the page starts it again. What followAddress reads
      // is kept untracked: the signals of the analysis would otherwise become triggers too, and a
      // reload could set off the next one.
      if (isShown()) {
        untracked(() => this.followAddress());
      }
    });
  }

  private followAddress(): void {
    if (priceInAddress(this.router)) {
      void this.analysis.reload();
    } else {
      // Replaces the entry in the browser's history. If the address without a price stayed there,
      // going back from the price page would lead here and at once forward again.
      void this.router.navigate(['electricityPriceChoice'], { relativeTo: this.route, replaceUrl: true });
    }
  }

  private async simulate() {
    // Read and published before the first await, so a new price shows at once and an outcome for
    // another price disappears while the site is still reckoning.
    const price = priceInAddress(this.router);
    this.electricityPrice.set(price);
    if (!price) {
      // A load can start without a price, as on a first visit. Nothing is sent then, and
      // followAddress leads on to the price page.
      return undefined;
    }
    // The chart waits for it.
    await configOf(this.edge, this.service.websocket);
    // Reckoned at each load, so that a page kept open for days asks for the year up to yesterday.
    const { fromDate, toDate } = analysisWindow(new Date());
    const request = new SimulationRequest({ payload: new PossibleBatteryExtensionRequest(fromDate, toDate, price) });
    const { result } = await this.edge.sendRequest(this.service.websocket, request);
    // The price goes back with the result because the address may have changed during the wait.
    return { price, result };
  }
}
