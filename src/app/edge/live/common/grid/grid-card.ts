import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import * as Converter from '../../../../shared/components/shared/converter';
import type { CurrentValues } from '../../../../shared/components/shared/dataservice';
import { HorizontalLineComponent } from '../../../../shared/components/shared/horizontal-line';
import { popup } from '../../../../shared/components/shared/popup';
import { ChannelAddress } from '../../../../shared/type/channel-address';
import { GridMode } from '../../../../shared/type/enums';
import type { Value } from '../../../../shared/type/value';
import { multiplySafely } from '../../../../shared/utils/arithmetic';
import { CONVERT_WATT_TO_KILOWATT } from '../../../../shared/utils/value-texts';
import { GRID_MODE, gridIcon, hasRestriction, RESTRICTION_MODE } from './grid-state';

const POWER = '_sum/GridActivePower';

@Component({
  selector: 'ax-grid',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, HorizontalLineComponent, TranslatePipe],
  templateUrl: './grid-card.html',
})
export class GridCard extends AbstractFlatWidget {
  protected readonly openPopup = popup(() => import('./grid-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;

  private readonly values = signal<CurrentValues['allComponents']>({});
  protected readonly gridBuyPower = computed(() => this.values()[POWER] as Value);
  protected readonly gridSellPower = computed(() => multiplySafely(this.gridBuyPower(), -1));
  protected readonly isOffGrid = computed(() => this.values()[GRID_MODE] === GridMode.OFF_GRID);
  protected readonly icon = computed(() => ({ name: gridIcon(this.values()[GRID_MODE], this.values()[RESTRICTION_MODE]), color: 'dark' }));
  /** Only where the grid operator can restrict the site. */
  protected readonly gridState = computed(() =>
    this.isInitialized() && hasRestriction(this.config) ? Converter.GRID_STATE_TO_MESSAGE(this.service.translate, this.values()) : null,
  );

  protected override getChannelAddresses(): ChannelAddress[] {
    return [POWER, GRID_MODE, ...(hasRestriction(this.config) ? [RESTRICTION_MODE] : [])].map(ChannelAddress.fromString);
  }

  protected override onCurrentData({ allComponents }: CurrentValues): void {
    this.values.set(allComponents);
  }
}
