/*
 * Turns a state of the configuration or of the function test into a round or square sign with an
 * icon, a colour class and a spoken label. One table serves both kinds of state and is exported,
 * so that a legend can show the same signs. The component looks its entry up anew whenever its
 * input changes.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import checkmarkOutline from 'ionicons-svg/checkmark-outline.svg' with { loader: 'text' };
import helpOutline from 'ionicons-svg/help-outline.svg' with { loader: 'text' };
import settingsOutline from 'ionicons-svg/settings-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ConfigurationState, FunctionState } from '../../configuration/configuration-object';
import { EXECUTE } from '../run/configuration-run';

/** The configuration and the function test share their signs. In the order of the legend. */
export const SIGNS = [
  { states: [ConfigurationState.Missing, FunctionState.Undefined], icon: 'help-outline', look: '', text: `${EXECUTE}.NOT_YET_CONFIGURED` },
  {
    states: [ConfigurationState.PreConfigured, FunctionState.Warning],
    icon: 'alert-outline',
    look: 'care',
    text: `${EXECUTE}.PRE_CONFIGURED`,
  },
  {
    states: [ConfigurationState.Configuring, FunctionState.Testing],
    icon: 'settings-outline',
    look: 'busy',
    text: `${EXECUTE}.IN_PROGRESS`,
  },
  {
    states: [ConfigurationState.Configured, FunctionState.Ok],
    icon: 'checkmark-outline',
    look: 'good',
    text: `${EXECUTE}.SUCCESSFULLY_CONFIGURED`,
  },
  { states: [ConfigurationState.Error, FunctionState.Fault], icon: 'alert-outline', look: 'stop', text: `${EXECUTE}.ERROR` },
];

/**
 * The look becomes the class of the host, which the styles below and the colour variables build
 * on. The busy sign turns only while its host has no aria-hidden attribute.
 */
@Component({
  selector: 'ax-state-sign',
  imports: [Icon, TranslatePipe],
  template: `<ax-icon role="img" [name]="sign().icon" [attr.aria-label]="sign().text | translate" />`,
  host: { '[class]': 'sign().look' },
  styles: `
    :host {
      flex: none;
      display: grid;
      place-items: center;
      width: 26px;
      height: 26px;
      border-radius: 50%;
      background: color-mix(in srgb, var(--state, var(--ion-color-medium-tint)) 22%, transparent);
      color: var(--state-text, var(--ion-text-color));
      font-size: var(--ax-icon-small);
    }
    /* An error differs from a warning by more than its colour. */
    :host(.stop) {
      border-radius: 6px;
      background: var(--state);
      color: var(--ax-ink);
    }
    :host(.busy:not([aria-hidden])) ax-icon {
      animation: turn 3s linear infinite;
    }
  `,
})
export class StateSign {
  readonly state = input.required<ConfigurationState | FunctionState>();

  /**
   * The first entry that lists the state wins, so FunctionState.Warning gives the 'care' look with
   * the alert icon. A new enum member must be added to SIGNS: without an entry this is undefined,
   * and the template fails when it reads the icon.
   */
  protected readonly sign = computed(() => SIGNS.find(({ states }) => states.includes(this.state()))!);

  constructor() {
    // Warning and error share the alert icon, so four icons serve five entries. An entry with a
    // new icon needs it registered here.
    addIcons({ alertOutline, checkmarkOutline, helpOutline, settingsOutline });
  }
}
