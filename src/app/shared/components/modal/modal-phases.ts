/*
 * Builds an indented line for each phase of a meter, with voltage, current and power as its items.
 * The channels are put together from the component's id and the phase's key, so the component must
 * have channels named that way. A change of the component or of the naming function builds the
 * list anew.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { Role } from '@shared/type/role';
import type { EdgeComponent } from '@shared/edge/edge-config';
import * as Converter from '@shared/format/converter';
import { THREE_PHASE } from '@shared/edge/phase';
import { TextIndentation } from './abstract-modal-line';
import { ModalLineComponent } from './modal-line';
import { ModalLineItemComponent } from './modal-line-item';

/** Voltage, current and power of a meter's three phases. Only the power is for everybody. */
@Component({
  selector: 'ax-modal-meter-phases',
  imports: [ModalLineComponent, ModalLineItemComponent],
  template: `
    @for (phase of phases(); track phase.key) {
      <ax-modal-line class="phase" [name]="phase.name" [textIndent]="indentation">
        @for (item of phase.items; track item.channel) {
          <ax-modal-line-item [channelAddress]="item.channel" [converter]="item.converter" [roleIsAtLeast]="item.role" />
        }
      </ax-modal-line>
    }
  `,
})
export class ModalPhasesComponent {
  readonly component = input.required<EdgeComponent>();
  /** A word behind the phase's name that depends on its power, e.g. the direction at the grid. */
  readonly setTranslatedName = input<(power: ChannelValue) => string>(() => '');

  protected readonly indentation = TextIndentation.SINGLE;
  private readonly translate = inject(TranslateService);

  protected readonly phases = computed(() => {
    const { id } = this.component();
    const phase = this.translate.instant('General.phase');
    // Read here and not within the converter, so that the list depends on it and another function
    // yields new names.
    const suffix = this.setTranslatedName();
    // Name and last item use the same channel: the power is shown as a value and also handed to
    // the naming function.
    return THREE_PHASE.map(key => ({
      key,
      name: {
        channel: new ChannelAddress(id, `ActivePower${key}`),
        // No space is added before the suffix, so it must bring its own: "Phase", L1 and " (in)"
        // give "Phase L1 (in)". The default suffix is empty.
        converter: (power: ChannelValue) => `${phase} ${key}${suffix(power)}`,
      },
      items: [
        { channel: `${id}/Voltage${key}`, converter: Converter.VOLTAGE_IN_MILLIVOLT_TO_VOLT, role: Role.INSTALLER },
        { channel: `${id}/Current${key}`, converter: Converter.CURRENT_IN_MILLIAMPERE_TO_AMPERE, role: Role.INSTALLER },
        { channel: `${id}/ActivePower${key}`, converter: Converter.POSITIVE_POWER, role: Role.GUEST },
      ],
    }));
  });
}
