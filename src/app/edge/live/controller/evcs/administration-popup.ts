/*
 * Offers one switch that sets the station's least current: on writes 10 000 mA to minHwCurrent,
 * off writes 6000. The form exists only to bind the switch; its changes go through an
 * InstantSetting, without an apply button. When the dialog is destroyed, the opener's callback
 * runs after the latest write.
 */
import { Component, input } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { InstantSetting } from '@shared/components/modal/instant-setting';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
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
  /** Runs once the dialog is closed and the site has answered: who switches and closes at once is ahead of it. */
  readonly onSettled = input<() => void>();
  private readonly isZoe = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({ isZoe: this.isZoe });

  /**
   * The switch counts as on when the stored current is exactly 10 000. `written` holds the promise
   * of the latest write and starts out resolved, so closing without having switched anything still
   * leads to onSettled.
   */
  constructor() {
    super();
    addIcons({ alertOutline });
    const setting = new InstantSetting(this.isZoe, () => this.component()?.properties['minHwCurrent'] === LEAST_CURRENT.zoe);
    let written = Promise.resolve();
    this.isZoe.valueChanges.subscribe(isZoe => {
      const value = isZoe ? LEAST_CURRENT.zoe : LEAST_CURRENT.usual;
      written = setting.write(this.component(), [{ name: 'minHwCurrent', value }]);
    });
    // Looks `written` up at the time of closing, not now, and so waits for the last switch that
    // was made. onSettled is optional, hence the second `?.`.
    this.destroyRef.onDestroy(() => void written.then(() => this.onSettled()?.()));
  }
}
