import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ElectricityMeterComponent } from '../../../../shared/components/edge/meter/electricity-meter';
import { EssChargerComponent } from '../../../../shared/components/edge/meter/ess-charger';
import { TextIndentation } from '../../../../shared/components/modal/abstract-modal-line';
import { AbstractModal } from '../../../../shared/components/modal/abstract-modal';
import { MODAL_COMPONENTS } from '../../../../shared/components/modal/modal-components';
import { THREE_PHASE } from '../../../../shared/components/shared/phase';
import { CONVERT_TO_WATT } from '../../../../shared/utils/value-texts';
import { getProducers } from './producers';

@Component({
  selector: 'ax-production-modal',
  imports: [...MODAL_COMPONENTS, ElectricityMeterComponent, EssChargerComponent, TranslatePipe],
  templateUrl: './production-popup.html',
})
export default class ProductionPopup extends AbstractModal {
  protected readonly producers = computed(() => (this.isInitialized() ? getProducers(this.config) : null));
  protected readonly phases = THREE_PHASE;
  protected readonly indentation = TextIndentation.SINGLE;
  protected readonly toWatt = CONVERT_TO_WATT;
}
