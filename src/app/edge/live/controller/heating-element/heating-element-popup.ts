/*
 * Edits the settings of a heating element and shows its present level and state. Two sources are
 * kept apart: `level` and `state` come from the live channels, while the flags for the template
 * follow what is chosen in the form.
 */
import { Component, computed } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ControlRules } from '@shared/components/modal/settings-form';
import type { ChannelAddress } from '@shared/type/channel-address';
import { Mode, WorkMode } from '@shared/type/enums';
import { modeButtons } from '../mode-buttons';
import { levelOf, outputsOf, heatingState } from './heating-element-state';

/** What shows only in some modes means nothing without them. */
const SHOWN_BY_MODE = { reliesOn: ['workMode', 'mode'] };

@Component({
  selector: 'ax-heating-element-popup',
  imports: [IonToggle, MODAL_COMPONENTS],
  templateUrl: './heating-element-popup.html',
})
export default class HeatingElementPopup extends AbstractModal {
  protected readonly modes = modeButtons(this.service.translate, { on: Mode.MANUAL_ON, automatic: Mode.AUTOMATIC, off: Mode.MANUAL_OFF });
  protected readonly levels = [1, 2, 3].map(level => ({ value: `LEVEL_${level}`, name: `Level ${level}` }));
  protected readonly level = computed(() => levelOf(this.component(), this.values()));
  /**
   * Without a status, so a forced run shows here as a plain active one.
   */
  protected readonly state = computed(() => heatingState(this.level()));

  /**
   * Empty until the settings exist, which makes the three flags below false.
   */
  private readonly chosen = computed(() => this.settings()?.values() ?? {});
  protected readonly isAutomatic = computed(() => this.chosen()['mode'] === Mode.AUTOMATIC);
  /**
   * Any work mode but NONE counts, a missing one too.
   */
  protected readonly hasMinimum = computed(() => this.isAutomatic() && this.chosen()['workMode'] !== WorkMode.NONE);
  /**
   * AUTOMATIC with TIME has a level, and so has MANUAL_ON with any work mode. AUTOMATIC with NONE
   * and MANUAL_OFF have none.
   */
  protected readonly hasLevel = computed(() => this.hasMinimum() || this.chosen()['mode'] === Mode.MANUAL_ON);

  protected override getChannelAddresses(): ChannelAddress[] {
    return outputsOf(this.component());
  }

  protected override getControlRules(): ControlRules {
    return {
      minTime: SHOWN_BY_MODE,
      minKwh: {},
      endTime: SHOWN_BY_MODE,
      workMode: { reliesOn: ['mode'] },
      defaultLevel: SHOWN_BY_MODE,
      mode: {},
    };
  }

  /**
   * The switch knows two positions, the work mode is an enum: on becomes TIME, off NONE.
   * `hasMinimum` then follows from the changed entry.
   */
  protected switchAllowMinimumHeating(isOn: boolean): void {
    this.settings()?.change('workMode', isOn ? WorkMode.TIME : WorkMode.NONE);
  }
}
