/*
 * Shows the feed-in fields that the model supplies and hands the answers back to it on Next. The
 * maximum in the record at the start of the visit is remembered, as a fallback should the field
 * end up empty. A link to a manual appears while external limitation is chosen.
 */
import { Component, computed } from '@angular/core';
import { Validators } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FeedInLimitation } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';
import { ManualLink } from '../manual-link';

/** Asks how the feed-in is limited. The model proposes the maximum anew at each visit. */
@Component({
  selector: 'protocol-feed-in-limitation',
  imports: [FormStepView, ManualLink, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.TITLE' | translate">
      <ax-manual-link label="INSTALLATION.PROTOCOL_PV.OPEN_MANUAL" [url]="manual()" />
    </ax-form-step>
  `,
})
export class ProtocolFeedInLimitationComponent extends FormStep<FeedInLimitation> {
  private totalPvPower?: number;

  protected readonly manual = computed(() => {
    const { rundsteuerManual } = this.ibn().facts;
    return this.answers().feedInType === FeedInType.EXTERNAL_LIMITATION ? rundsteuerManual : undefined;
  });

  protected ask(ibn: StorageSystemIbn): Question<FeedInLimitation> {
    // The fields are fetched before the record is read, so a maximum that the model sets during
    // that call is the one remembered.
    const fields = ibn.getFeedInLimitFields().map(demandTick);
    const record = ibn.answers.feedInLimitation;
    this.totalPvPower = record.maximumFeedInPower;
    // To the form, this word for "none" would be an answer.
    if (record.fixedPowerFactor === FeedInSetting.Undefined) {
      delete record.fixedPowerFactor;
    }
    return { record: this.asDraft(record), fields };
  }

  protected override accept(record: FeedInLimitation, ibn: StorageSystemIbn): void {
    // Read before the model takes over the record, and written back after it. An entered 0 stays
    // 0; only null or undefined falls back to the remembered maximum.
    const maximum = record.maximumFeedInPower ?? this.totalPvPower;
    ibn.setFeedInLimitFields(record);
    ibn.answers.feedInLimitation.maximumFeedInPower = maximum;
  }
}

/** By itself a required box passes unticked. */
function demandTick(field: FormlyFieldConfig): FormlyFieldConfig {
  // The copy leaves the model's own field object as it was. Optional checkboxes and other types
  // pass through unchanged.
  return field.type === 'checkbox' && field.props?.required ? { ...field, validators: { validation: [Validators.requiredTrue] } } : field;
}
