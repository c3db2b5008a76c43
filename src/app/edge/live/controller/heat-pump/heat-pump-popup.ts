/*
 * Shows a heat pump's state and edits its settings, for the manual and the automatic mode.
 * HEAT_PUMP_FORM says what the form accepts, while MANUAL_STATES and RULES describe the controls
 * that the template offers. Both sides meet in the control names, which `control` looks up in the
 * form's group. A change of mode takes back the entries in these controls.
 */
import { Component, computed, effect, untracked } from '@angular/core';
import { type FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { FormRules } from '@shared/components/modal/own-form';
import { HEAT_PUMP, heatPumpState } from '@shared/edge/heat-pump';
import { modeState } from '@shared/edge/modes';
import { CONVERT_TO_PERCENT } from '@shared/format/value-texts';
import { modeButtons } from '../mode-buttons';
import { isUnreachable } from '../unreachable';
import { StateLineComponent } from '../state-line';

const KEPT = { keepsEntry: true };
/**
 * Both validators are needed: `min` lets an empty field pass, and `required` lets a negative
 * number pass. Zero is allowed.
 */
const AMOUNT = { ...KEPT, validators: [Validators.required, Validators.min(0)], isCheckedOnlyWhenChanged: true };

/**
 * RULES refers to these names as plain strings, so a control has to be renamed in both places. The
 * effect in the constructor takes back whatever is listed here.
 */
const HEAT_PUMP_FORM: FormRules = {
  controls: {
    manualState: {},
    automaticForceOnCtrlEnabled: KEPT,
    automaticForceOnSoc: KEPT,
    automaticForceOnSurplusPower: AMOUNT,
    automaticLockCtrlEnabled: KEPT,
    automaticLockGridBuyPower: AMOUNT,
    automaticLockSoc: KEPT,
    automaticRecommendationCtrlEnabled: KEPT,
    automaticRecommendationSurplusPower: AMOUNT,
    minimumSwitchingTime: AMOUNT,
  },
  relation: {
    // Converted first, because as texts '900' would not be less than '1000'. Equal powers are
    // refused: 1999 and 2000 hold, 2000 and 2000 don't. An empty text counts as 0.
    holds: values => Number(values['automaticRecommendationSurplusPower']) < Number(values['automaticForceOnSurplusPower']),
    message: 'Edge.Index.Widgets.HeatPump.relationError',
  },
};

const MANUAL_STATES = [
  { value: 'FORCE_ON', text: HEAT_PUMP.forceOn.text },
  { value: 'RECOMMENDATION', text: HEAT_PUMP.recommendation.text },
  { value: 'REGULAR', text: HEAT_PUMP.regular.text },
  { value: 'LOCK', text: HEAT_PUMP.lock.text },
];

const SOLD = 'Edge.Index.Widgets.HeatPump.gridSell';

/** Each rule of the automatic mode: its switch, the power from which it holds, and the state of charge that it needs besides. */
const RULES = [
  {
    text: HEAT_PUMP.recommendation.text,
    enabled: 'automaticRecommendationCtrlEnabled',
    power: { text: SOLD, control: 'automaticRecommendationSurplusPower', isSurplus: true },
  },
  {
    text: HEAT_PUMP.forceOn.text,
    enabled: 'automaticForceOnCtrlEnabled',
    power: { text: SOLD, control: 'automaticForceOnSurplusPower', isSurplus: true },
    soc: { text: 'Edge.Index.Widgets.HeatPump.aboveSoc', control: 'automaticForceOnSoc' },
  },
  {
    text: HEAT_PUMP.lock.text,
    enabled: 'automaticLockCtrlEnabled',
    power: { text: 'Edge.Index.Widgets.HeatPump.gridBuy', control: 'automaticLockGridBuyPower', isSurplus: false },
    soc: { text: 'Edge.Index.Widgets.HeatPump.belowSoc', control: 'automaticLockSoc' },
  },
];

/**
 * The styles need `::ng-deep` to reach elements that child components render. An input gets what
 * 184px for the name leave over, but at least 104px and at most half: 116px in a line of 300px,
 * 200px in one of 400px.
 */
@Component({
  selector: 'ax-heat-pump-popup',
  imports: [IonToggle, MODAL_COMPONENTS, ReactiveFormsModule, StateLineComponent],
  templateUrl: './heat-pump-popup.html',
  styles: `
    button.line {
      width: 100%;
      text-align: start;
    }
    /* The names are long, the numbers short. */
    [role='group'] ::ng-deep .line.control > ion-input {
      --padding-start: 8px;
      --padding-end: 8px;
      flex-basis: clamp(104px, 100% - 184px, 50%);
    }
    [role='group'] ::ng-deep .line.control > span {
      overflow-wrap: anywhere;
    }
    .rule-switch {
      width: 100%;
      min-height: 48px;
      color: var(--ion-text-color);
      font-weight: 700;
    }
  `,
})
export default class Controller_Io_HeatpumpModalComponent extends AbstractModal {
  protected readonly manualStates = MANUAL_STATES;
  protected readonly rules = RULES;
  protected readonly toPercent = CONVERT_TO_PERCENT;
  protected readonly modes = modeButtons(this.service.translate, { manually: 'MANUAL', automatic: 'AUTOMATIC' });

  /**
   * Taken from the component's properties, not from a channel as on the card.
   */
  protected readonly mode = computed(() => this.component()?.properties['mode'] as string | undefined);
  protected readonly modeText = computed(() => modeState(this.mode())?.text ?? '');
  /**
   * Undefined means unreachable, null means reachable but without a known status. Unlike the card,
   * it keeps no former state.
   */
  protected readonly state = computed(() =>
    isUnreachable(this.numberAt(this.own('State'))) ? undefined : (heatPumpState(this.numberAt(this.own('Status'))) ?? null),
  );

  constructor() {
    super();
    // Another mode has other controls. What was entered in those that go isn't set, and won't be.
    effect(() => {
      // Read for the dependency alone: it makes the effect run again when the mode changes.
      this.mode();
      // Untracked, or each change that `settings` signals would run the effect too and could take
      // back an entry just made.
      untracked(() => this.settings()?.takeBack(Object.keys(HEAT_PUMP_FORM.controls)));
    });
  }

  protected override getChannelIds(): string[] {
    return ['Status', 'State'];
  }

  protected override getFormRules(): FormRules {
    return HEAT_PUMP_FORM;
  }

  /**
   * Call it only once the settings exist, with a name from the form. The cast hides that an
   * unknown name gives undefined.
   */
  protected control(name: string): FormControl {
    return this.settings()!.group.controls[name] as FormControl;
  }
}
