import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import analytics from 'ionicons-svg/analytics.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { Service } from '@shared/service/service';
import { SettingsPage } from '../settings-page';
import { priceInAddress } from './price';

/** Only an example in the empty field: nothing is reckoned with it. */
const DEFAULT_ELECTRICITY_PRICE = 33;

/** Asks for the price with which the savings are reckoned. */
@Component({
  selector: 'ax-electricity-price-selection',
  imports: [IonButton, Panel, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page>
      <ax-panel [heading]="'SETTINGS.MOVARA.ELECTRICITY_PRICE_SELECTION_TITLE' | translate" icon="analytics">
        <form novalidate (submit)="$event.preventDefault(); onNextClicked(price.valueAsNumber)">
          <p>{{ 'SETTINGS.MOVARA.ELECTRICITY_PRICE_TEXT' | translate }}</p>
          <h3>{{ 'SETTINGS.MOVARA.ELECTRICITY_PRICE_VALUE_TEXT' | translate }}</h3>
          <label class="field">
            Cent/kWh
            <input
              #price
              type="number"
              inputmode="decimal"
              step="any"
              min="1"
              [value]="startPrice ?? ''"
              [placeholder]="example"
              (input)="isChanged.set(true)"
            />
          </label>
          <div class="buttons">
            <ion-button type="submit" fill="outline" [disabled]="!isChanged()">{{
              'SETTINGS.MOVARA.START_ANALYSIS' | translate
            }}</ion-button>
          </div>
        </form>
      </ax-panel>
    </ax-settings-page>
  `,
  styles: `
    .field {
      margin-top: var(--ax-space-2);
    }
    input {
      text-align: end;
    }
  `,
})
export class ElectricityPriceSelectionComponent {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly service = inject(Service);

  protected readonly example = DEFAULT_ELECTRICITY_PRICE;
  protected readonly startPrice = priceInAddress(this.router);
  protected readonly isChanged = signal(this.startPrice !== null);

  constructor() {
    addIcons({ analytics });
  }

  protected onNextClicked(electricityPrice: number): void {
    if (electricityPrice >= 1) {
      // In place of this page: the way back to it leads through "Edit", with the price in the address.
      void this.router.navigate(['..'], { relativeTo: this.route, queryParams: { electricityPrice }, replaceUrl: true });
    } else {
      void this.service.toast(this.service.translate.instant('Edge.Network.mandatoryFields'), 'danger');
    }
  }
}
