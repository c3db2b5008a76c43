import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import { popup } from '../../../../shared/components/shared/popup';
import { CONVERT_WATT_TO_KILOWATT } from '../../../../shared/utils/value-texts';
import { getProducers, type Producers } from './producers';

/** Everything that produces, with its power. */
@Component({
  selector: 'ax-production',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, TranslatePipe],
  template: `
    <ax-flat-widget [title]="'General.production' | translate" [icon]="{ name: 'ax-production' }" [popup]="openPopup">
      @for (meter of producers().meters; track meter.id) {
        <ax-flat-widget-line [name]="meter.alias" [channelAddress]="meter.id + '/ActivePower'" [converter]="toKilowatt" [flows]="true" />
      }
      @for (charger of producers().chargers; track charger.id) {
        <ax-flat-widget-line
          [name]="charger.alias"
          [channelAddress]="charger.id + '/ActualPower'"
          [converter]="toKilowatt"
          [flows]="true"
        />
      }
    </ax-flat-widget>
  `,
})
export class ProductionCard extends AbstractFlatWidget {
  protected readonly openPopup = popup(() => import('./production-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly producers = signal<Producers>({ meters: [], chargers: [] });

  protected override afterIsInitialized(): void {
    this.producers.set(getProducers(this.config));
  }
}
