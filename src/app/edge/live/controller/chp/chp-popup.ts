/*
 * Lets the user choose the unit's mode and, in automatic mode, drag its two thresholds. The range
 * control holds what the user is choosing, while low and high hold what the configuration says.
 * Letting go of a knob sends the control's value through released, and after a short pause
 * updateThresholds compares it with the configuration and writes it through InstantSetting.
 */
import { Component, computed } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { debounceTime, map, Subject } from 'rxjs';
import { InstantSetting } from '@shared/components/modal/instant-setting';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { ACTIVE, INACTIVE, outputState } from '@shared/edge/modes';
import { inputOf, outputOf } from '@shared/edge/outputs';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import type { ChannelAddress } from '@shared/type/channel-address';
import { Mode } from '@shared/type/enums';
import { Role } from '@shared/type/role';
import { modeButtons } from '../mode-buttons';
import { StateLineComponent } from '../state-line';

/**
 * Another release restarts the wait: knobs let go at 0 and at 300 ms lead to one write at 800 ms,
 * with the values of the second release.
 */
const SETTLE_MS = 500;

/** Mode and thresholds are written as soon as they are chosen. */
@Component({
  selector: 'ax-chp-popup',
  imports: [MODAL_COMPONENTS, StateLineComponent, UnitvaluePipe],
  template: `
    @if (isInitialized()) {
      <ax-modal [component]="component()" helpKey="CONTROLLER_CHP_SOC">
        <ax-modal-line [name]="'General.mode' | translate" />
        <ax-modal-mode [component]="component()" [buttons]="modes" />
        @if (hasThresholds()) {
          <ax-modal-horizontal-line />
          <ax-modal-line [name]="'General.soc' | translate" [value]="soc() | unitvalue: '%'" />
          <ax-modal-line [name]="'Edge.Index.Widgets.CHP.highThreshold' | translate" [value]="high() | unitvalue: '%'" />
          <ax-modal-line [name]="'Edge.Index.Widgets.CHP.lowThreshold' | translate" [value]="low() | unitvalue: '%'" />
          <ax-modal-range
            [control]="thresholds"
            [name]="'Edge.Index.Widgets.Singlethreshold.threshold' | translate"
            [min]="0"
            [dualKnobs]="true"
            unit="%"
            (ionChange)="released.next()"
          />
        }
        <ax-modal-horizontal-line />
        <ax-state-line [state]="state()" />
      </ax-modal>
    }
  `,
})
export default class Controller_ChpSocModalComponent extends AbstractModal {
  protected readonly modes = modeButtons(this.service.translate, { on: Mode.MANUAL_ON, automatic: Mode.AUTOMATIC, off: Mode.MANUAL_OFF });
  protected readonly state = computed(() => outputState(this.values()[String(outputOf(this.component()))], ACTIVE, INACTIVE));
  protected readonly soc = computed(() => this.numberAt(String(inputOf(this.component()))));
  /**
   * Read from the configuration, not from a channel as on the card. A missing property gives NaN,
   * which the setting below turns into 0.
   */
  protected readonly low = computed(() => Number(this.component()?.properties['lowThreshold']));
  protected readonly high = computed(() => Number(this.component()?.properties['highThreshold']));
  /**
   * The thresholds need automatic mode and at least the role of an owner; others still see the
   * mode and the state.
   */
  protected readonly hasThresholds = computed(
    () => this.component()?.properties['mode'] === Mode.AUTOMATIC && this.edge.roleIsAtLeast(Role.OWNER),
  );
  protected readonly thresholds = new FormControl({ lower: 0, upper: 100 }, { nonNullable: true });
  /** The control hears of every movement, but a knob that is still held may only be on its way. */
  protected readonly released = new Subject<void>();

  private readonly setting = new InstantSetting(this.thresholds, () => ({ lower: this.low() || 0, upper: this.high() || 0 }));

  constructor() {
    super();
    // The end comes before the pause: a knob that was let go just before the popup closed is written all the same.
    this.released
      .pipe(
        map(() => this.thresholds.value),
        takeUntilDestroyed(),
        debounceTime(SETTLE_MS),
      )
      .subscribe(thresholds => this.updateThresholds(thresholds));
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return [outputOf(this.component()), inputOf(this.component())].filter(channel => !!channel);
  }

  /**
   * Going back to the configured values needs no write unless one is under way. With 20 and 80
   * configured and 30 and 80 being written, a return to 20 equals the old configuration but still
   * has to be sent, or 30 would remain.
   */
  private updateThresholds({ lower, upper }: { lower: number; upper: number }): void {
    if (!this.setting.isUnderWay() && lower === this.low() && upper === this.high()) {
      this.thresholds.markAsPristine();
      return;
    }
    // Both thresholds go out in one call, even if one knob moved, so they arrive as a pair.
    void this.setting.write(this.component(), [
      { name: 'lowThreshold', value: lower },
      { name: 'highThreshold', value: upper },
    ]);
  }
}
