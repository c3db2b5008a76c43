import { Component, computed, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { Panel } from '@shared/components/panel/panel';
import { PossibleBatteryExtensionRequest, SimulationRequest, type SimulationResult } from '@shared/jsonrpc/simulation';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { toDateRange } from '@shared/utils/date-utils';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { MovaraConstantsComponent } from './movara-constants';
import { DetailComponent } from './battery-extension-detail';
import { analysisWindow } from './extensions';
import { GridBuyChartComponent } from './grid-buy-chart';
import { priceInAddress } from './price';

const NO_RESULT: SimulationResult = { simulationData: [], charge: 0, discharge: 0 };
const PRODUCT_LABELS = { TIRVANE: 'Brana', Lumbrel: 'Pellora', Ardenix: '' };

/** What more battery modules would have saved in the past year, at the user's own price. */
@Component({
  selector: 'ax-battery-extension',
  imports: [DetailComponent, GridBuyChartComponent, MovaraConstantsComponent, Panel, SettingsPage, TranslatePipe, Waiting],
  template: `
    <ax-settings-page width="normal">
      <ax-movara-constants
        [simulatedData]="simulatedData()"
        [electricityPrice]="electricityPrice()"
        [description]="'SETTINGS.MOVARA.CONSTANTS_DESCRIPTION' | translate: product"
      />
      @if (isAnalysing() && simulatedData().simulationData.length === 0) {
        <ax-waiting />
      } @else {
        <ax-panel [heading]="'SETTINGS.MOVARA.GRID_CONSUMPTION_TITLE' | translate: { date }">
          <ax-grid-buy-chart [simulatedData]="simulatedData()" [fromDate]="window.fromDate" [toDate]="window.toDate" />
        </ax-panel>
      }
      <ax-battery-extension-detail [simulatedData]="simulatedData()" />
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
  protected readonly electricityPrice = signal<string | null>(null);
  protected readonly simulatedData = signal(NO_RESULT);
  /** One for each request that is still open. */
  private readonly askedPrices = signal<readonly string[]>([]);
  protected readonly isAnalysing = computed(() => this.askedPrices().some(price => price === this.electricityPrice()));
  private wasShown = false;

  constructor() {
    // The site is asked as soon as the page is built, and each time it is shown: twice at first.
    const firstPrice = priceInAddress(this.router);
    if (firstPrice) {
      void this.getSimulatedData(firstPrice);
    }
    const isShown = isPageShown();
    pageEffect(() => {
      // The browser's way back may change nothing but the price.
      this.router.lastSuccessfulNavigation();
      if (isShown()) {
        untracked(() => this.followAddress());
      }
    });
  }

  private followAddress(): void {
    this.wasShown = true;
    const price = priceInAddress(this.router);
    if (price) {
      void this.getSimulatedData(price);
    } else {
      void this.router.navigate(['electricityPriceChoice'], { relativeTo: this.route, replaceUrl: true });
    }
  }

  /** Savings stand only beneath the price that they belong to. A failure is told once, when no answer for that price is to come. */
  private async getSimulatedData(price: string): Promise<void> {
    if (price !== this.electricityPrice()) {
      this.electricityPrice.set(price);
      this.simulatedData.set(NO_RESULT);
    }
    this.askedPrices.update(prices => [...prices, price]);
    const result = await this.simulate(price);
    this.askedPrices.update(prices => prices.toSpliced(prices.indexOf(price), 1));
    if (price !== this.electricityPrice()) {
      return;
    }
    if (result) {
      this.simulatedData.set(result);
    } else if (this.wasShown && !this.isAnalysing()) {
      void this.service.toast('Simulation not available', 'danger');
    }
  }

  private async simulate(price: string): Promise<SimulationResult | null> {
    const { fromDate, toDate } = analysisWindow(new Date());
    const request = new SimulationRequest({ payload: new PossibleBatteryExtensionRequest(fromDate, toDate, price) });
    try {
      const answer = await this.edge.sendRequest(this.service.websocket, request);
      return Array.isArray(answer?.result?.simulationData) ? answer.result : null;
    } catch (failure) {
      this.service.handleError(failure);
      return null;
    }
  }
}
