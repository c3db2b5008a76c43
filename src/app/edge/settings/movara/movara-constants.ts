/*
 * Lists the figures of the present battery and the price that the analysis works with. Each line
 * pairs a value with the converter that makes its text, and lines without a value are left out, so
 * before the first result only the price can appear. The link to the price page carries the
 * current price along, and the form there starts with it.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Panel } from '@shared/components/panel/panel';
import { POWER_IN_KILO_WATT, TO_KILO_WATT_HOURS, TO_STRING } from '@shared/format/converter';
import { formatSafely } from '@shared/format/formatter';
import type { SimulationResult } from '@shared/jsonrpc/simulation';
import type { ChannelValue } from '@shared/type/channel-value';
import { Label } from '@shared/type/currency';

/** What the analysis starts from: the present system, and the user's price. */
@Component({
  selector: 'ax-movara-constants',
  imports: [Panel, RouterLink, TranslatePipe],
  template: `
    <ax-panel [heading]="'SETTINGS.MOVARA.CONSTANTS.TITLE' | translate">
      <a head routerLink="electricityPriceChoice" [queryParams]="{ electricityPrice: electricityPrice() }">{{
        'SETTINGS.MOVARA.CONSTANTS.EDIT' | translate
      }}</a>
      <p>{{ description() }}</p>
      @for (row of displayData(); track row.name) {
        <div class="line">
          <span>{{ row.name | translate }}</span>
          <span class="value" [class.editable]="row.editable">{{ row.text }}</span>
        </div>
      }
    </ax-panel>
  `,
  styles: `
    p {
      margin-bottom: var(--ax-space-2);
    }
    .value {
      min-width: 8em;
      padding: 4px 10px;
      border-radius: 8px;
      background: var(--ax-well);
      text-align: center;
    }
    .editable {
      background: color-mix(in srgb, var(--ion-color-primary) var(--ax-pill), transparent);
    }
  `,
})
export class MovaraConstantsComponent {
  readonly simulatedData = input.required<SimulationResult>();
  /**
   * The text from the address, not a number. Null if no price has been given, and the line is then
   * missing.
   */
  readonly electricityPrice = input.required<string | null>();
  readonly description = input.required<string>();

  protected readonly displayData = computed(() => {
    // The first entry is the present battery, as in compareExtensions. With an empty list this is
    // undefined, and so are the values taken from it.
    const present = this.simulatedData().simulationData.at(0);
    // Filtering comes before converting, so no converter meets null or undefined. A value of 0
    // passes the filter and is shown. The names also identify the lines in the template's loop and
    // must therefore differ.
    return [
      { name: 'SETTINGS.MOVARA.CONSTANTS.BATTERY_MODULE', value: present?.numberOfModules, converter: TO_STRING },
      { name: 'SETTINGS.MOVARA.CONSTANTS.CHARGE_DISCHARGE', value: present?.kWPeak, converter: POWER_IN_KILO_WATT },
      { name: 'SETTINGS.MOVARA.CONSTANTS.GRID_SUPPLY', value: present?.gridBuy, converter: TO_KILO_WATT_HOURS },
      { name: 'SETTINGS.MOVARA.CONSTANTS.ELECTRICITY_PRICE', value: this.electricityPrice(), converter: CONVERT_TO_PRICE, editable: true },
    ]
      .filter(({ value }) => value != null)
      .map(({ name, value, converter, editable }) => ({ name, text: converter(value), editable }));
  });
}

/** In cents, whatever the site's currency, and as exactly as the savings are reckoned. */
function CONVERT_TO_PRICE(price: ChannelValue): string {
  // Number keeps the decimals, so "33.5" stays 33.5 instead of becoming 33. Text that is no number
  // gives NaN, which is falsy like 0, and both end as a dash.
  const cents = Number(price);
  if (!cents) {
    console.error('[Converter.CONVERT_PRICE_TO_READABLE] value could not pe parsed to int');
    return '-';
  }
  // Up to four decimals are shown, so that a price such as 33.1234 isn't rounded before the user's
  // eyes.
  return `${formatSafely(cents, '1.0-4')} ${Label.CENT_PER_KWH}`;
}
