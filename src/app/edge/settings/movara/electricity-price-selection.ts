/*
 * Takes the price in a small form and hands it to the parent page through the address alone. The
 * field starts with the price that the address already holds, so "Edit" brings back the last one.
 * On submitting, a valid price becomes the query parameter electricityPrice, which priceInAddress
 * reads on the other page; an invalid one is refused with a message, and the user stays here.
 */
import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import analytics from 'ionicons-svg/analytics.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { NumberField } from '@shared/components/number-field/number-field';
import { Panel } from '@shared/components/panel/panel';
import { Service } from '@shared/service/service';
import { SettingsPage } from '../settings-page';
import { priceInAddress } from './price';

/** Only an example in the empty field: nothing is reckoned with it. */
const DEFAULT_ELECTRICITY_PRICE = 33;

/** Asks for the price with which the savings are reckoned. */
@Component({
  selector: 'ax-electricity-price-selection',
  imports: [IonButton, NumberField, Panel, ReactiveFormsModule, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page>
      <ax-panel [heading]="'SETTINGS.MOVARA.ELECTRICITY_PRICE_SELECTION_TITLE' | translate" icon="analytics">
        <form novalidate (submit)="$event.preventDefault(); onNextClicked()">
          <p>{{ 'SETTINGS.MOVARA.ELECTRICITY_PRICE_TEXT' | translate }}</p>
          <h3>{{ 'SETTINGS.MOVARA.ELECTRICITY_PRICE_VALUE_TEXT' | translate }}</h3>
          <label class="field">
            Cent/kWh
            <input [axNumber]="{ hasDecimals: true, unit: 'Cent/kWh' }" [formControl]="price" [placeholder]="example" />
          </label>
          <div class="buttons">
            <ion-button type="submit" fill="outline" [disabled]="price.pristine">{{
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
  /**
   * Number gives 0 for a missing price and NaN for unreadable text; both become null, so the field
   * is empty and shows the example. "33.5" becomes 33.5. The least price is one cent, so 0.5 is
   * invalid. The router must be declared above, because this initializer uses it at once.
   */
  protected readonly price = new FormControl(Number(priceInAddress(this.router)) || null, [Validators.required, Validators.min(1)]);

  constructor() {
    addIcons({ analytics });
    // The button is disabled while the field is pristine, and a value set from the start leaves it
    // so. Marked as dirty, the former price can be submitted again unchanged.
    if (this.price.value) {
      this.price.markAsDirty();
    }
  }

  protected onNextClicked(): void {
    // The button being enabled doesn't prove the price valid: a field that was filled and then
    // emptied is dirty too.
    if (this.price.valid) {
      const electricityPrice = this.price.value;
      // In place of this page: the way back to it leads through "Edit", with the price in the address.
      void this.router.navigate(['..'], { relativeTo: this.route, queryParams: { electricityPrice }, replaceUrl: true });
    } else {
      // Reached by an empty field and also by a price below one cent.
      this.service.refuse('Edge.Network.mandatoryFields');
    }
  }
}
