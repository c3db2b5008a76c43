/*
 * Holds the dialog for peak shaving within a time slot. The text and number fields are described
 * as data, while the two limits come from a shared component and the weekdays from a list of their
 * own. TIME_SLOT supplies the rules, and the names used here have to match its controls.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { LineControl } from '@shared/components/modal/modal-line';
import type { FormRules } from '@shared/components/modal/own-form';
import { meterChannels } from '@shared/edge/watched-meter';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { LimitFields } from './limit-fields';
import { TIME_SLOT, WEEKDAYS } from './form-rules';

/**
 * Dates and times are typed as plain text. The patterns in TIME_SLOT decide which format is
 * accepted.
 */
const TEXT: LineControl = { type: 'TEXT' };

/**
 * Each inner list keeps related fields together: the dates, the times, the slow charge. A name is
 * the key of a control in TIME_SLOT, so renaming one takes a change in both places.
 */
const GROUPS: { name: string; label: string; control: LineControl }[][] = [
  [
    { name: 'startDate', label: 'Edge.Index.Widgets.Peakshaving.startDate', control: TEXT },
    { name: 'endDate', label: 'Edge.Index.Widgets.Peakshaving.endDate', control: TEXT },
  ],
  [
    { name: 'startTime', label: 'Edge.Index.Widgets.Peakshaving.startTime', control: TEXT },
    { name: 'endTime', label: 'Edge.Index.Widgets.Peakshaving.endTime', control: TEXT },
  ],
  [
    {
      name: 'slowChargePower',
      label: 'Edge.Index.Widgets.Peakshaving.recharge',
      control: { type: 'INPUT', properties: { number: { isSigned: true } } },
    },
    { name: 'slowChargeStartTime', label: 'Edge.Index.Widgets.Peakshaving.startTimeCharge', control: TEXT },
  ],
];

@Component({
  selector: 'ax-time-slot-peak-shaving-popup',
  imports: [MODAL_COMPONENTS, IonCheckbox, LimitFields, ReactiveFormsModule],
  templateUrl: './time-slot-peak-shaving-popup.html',
  styles: `
    .weekdays {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      margin-inline: calc(-1 * var(--ax-space-3));
      padding-top: var(--ax-space-2);
    }
    ion-checkbox::part(label) {
      max-width: none;
      margin: 0 0 var(--ax-space-2);
      transform: none;
    }
  `,
})
export default class Controller_Symmetric_TimeSlot_PeakShavingModalComponent extends AbstractModal {
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly groups = GROUPS;
  /**
   * The grid in the styles has seven columns, one for each entry. The entries are control names
   * too, so a checkbox needs no mapping to its rule.
   */
  protected readonly weekdays = WEEKDAYS;

  protected override getChannelAddresses(): ChannelAddress[] {
    return meterChannels(this.component(), ['ActivePower']);
  }

  protected override getFormRules(): FormRules {
    return TIME_SLOT;
  }
}
