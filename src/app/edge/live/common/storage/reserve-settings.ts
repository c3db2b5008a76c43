/*
 * Offers the settings of an emergency reserve, with the level as a percentage. It works on
 * settings that the surrounding popup owns, so entries made here are written together with those
 * of the other components. The grid charge settings are optional and missing where the site
 * doesn't offer them.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ChannelValue, ValueToText } from '@shared/type/channel-value';
import { unitvalue } from '@shared/format/unitvalue';
import { type ComponentSettings, LEAST_RESERVE_SOC } from './storage-settings';
import { addIcons } from '@shared/components/icon/icon';

/** How much of a storage system is kept for a power cut. */
@Component({
  selector: 'ax-reserve-settings',
  imports: [...MODAL_COMPONENTS, MarkedText, TranslatePipe],
  templateUrl: './reserve-settings.html',
})
export class ReserveSettingsComponent {
  readonly settings = input.required<ComponentSettings>();
  /** Where the reserve may be topped up from the grid. */
  readonly gridCharge = input<ComponentSettings>();

  /**
   * Where the site tells no level, the settings' own rule has already put 20 here. A stored 0
   * stays 0.
   */
  protected readonly reserveSoc = computed(() => this.settings().values()['reserveSoc'] as ChannelValue);
  /**
   * The same 5 that StorageSettings enters when the reserve is switched on at 0.
   */
  protected readonly least = LEAST_RESERVE_SOC;
  protected readonly toPercent: ValueToText = value => unitvalue(value, '%');

  constructor() {
    addIcons({ informationCircleOutline });
  }
}
