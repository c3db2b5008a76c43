import { Component, computed, effect, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { ChangeReporter } from '@shared/service/change-reporter';
import { LEAST_CURRENT } from './charge-settings';

/** Tells the station which car it charges. The switch is written at once. */
@Component({
  selector: 'ax-administration-popup',
  imports: [MODAL_COMPONENTS],
  template: `
    <ax-modal title="Edge.Index.Widgets.EVCS.Administration.carAdministration" color="primary">
      <ax-modal-line
        [name]="'Edge.Index.Widgets.EVCS.Administration.renaultZoe' | translate"
        [formGroup]="form"
        controlName="isZoe"
        [control]="{ type: 'TOGGLE' }"
      />
      <ax-modal-info-line
        [icon]="{ name: 'alert-outline', color: 'primary' }"
        [info]="'Edge.Index.Widgets.EVCS.Administration.customCarInfo' | translate"
        lineStyle="font-size: small"
      />
    </ax-modal>
  `,
})
export default class AdministrationComponent extends AbstractModal {
  private readonly isZoe = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({ isZoe: this.isZoe });
  private readonly stored = computed(() => this.component()?.properties['minHwCurrent']);
  private readonly changes = inject(ChangeReporter);

  constructor() {
    super();
    addIcons({ alertOutline });
    effect(() => this.showStored());
    this.isZoe.valueChanges.subscribe(isZoe => void this.updateZoeMode(isZoe));
  }

  private async updateZoeMode(isZoe: boolean): Promise<void> {
    const value = isZoe ? LEAST_CURRENT.zoe : LEAST_CURRENT.usual;
    const change = this.edge.changeProperties(this.service.websocket, this.ownId()!, [{ name: 'minHwCurrent', value }]);
    if (!(await this.changes.report(change))) {
      this.showStored();
    }
  }

  private showStored(): void {
    this.isZoe.setValue(this.stored() === LEAST_CURRENT.zoe, { emitEvent: false });
  }
}
