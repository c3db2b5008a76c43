/*
 * Prepares what the popup's template needs: the producers found in the configuration, the three
 * phases, an indentation and a converter to watts. The producers are a computed value, so they
 * appear as soon as the modal reports that it is initialized.
 */
import { Component, computed } from '@angular/core';
import { ElectricityMeterComponent } from '@shared/components/meter/electricity-meter';
import { EssChargerComponent } from '@shared/components/meter/ess-charger';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { THREE_PHASE } from '@shared/edge/phase';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import { getProducers } from '@shared/edge/producers';

@Component({
  selector: 'ax-production-popup',
  imports: [MODAL_COMPONENTS, ElectricityMeterComponent, EssChargerComponent],
  templateUrl: './production-popup.html',
})
export default class ProductionPopup extends AbstractModal {
  /**
   * The configuration is read only after isInitialized() is true. Until then this is null, which
   * the template has to handle.
   */
  protected readonly producers = computed(() => (this.isInitialized() ? getProducers(this.config) : null));
  protected readonly phases = THREE_PHASE;
  protected readonly indentation = TextIndentation.SINGLE;
  protected readonly toWatt = CONVERT_TO_WATT;
}
