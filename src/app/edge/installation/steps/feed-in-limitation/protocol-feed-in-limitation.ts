import { Component, computed } from '@angular/core';
import { Validators } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { AbstractIbn } from '../../abstract-ibn';
import type { FeedInLimitation } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import { getRundsteuerManual } from '../../manuals';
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
    const { showRundSteuerManual, systemId } = this.ibn();
    return showRundSteuerManual && this.answers().feedInType === FeedInType.EXTERNAL_LIMITATION ? getRundsteuerManual(systemId) : undefined;
  });

  protected ask(ibn: AbstractIbn): Question<FeedInLimitation> {
    const fields = ibn.getFeedInLimitFields().map(demandTick);
    const record = ibn.feedInLimitation;
    this.totalPvPower = record.maximumFeedInPower;
    // To the form, this word for "none" would be an answer.
    if (record.fixedPowerFactor === FeedInSetting.Undefined) {
      delete record.fixedPowerFactor;
    }
    return { record: this.asDraft(record), fields };
  }

  protected override accept(record: FeedInLimitation, ibn: AbstractIbn): void {
    const maximum = record.maximumFeedInPower ?? this.totalPvPower;
    ibn.setFeedInLimitFields?.(record);
    ibn.feedInLimitation.maximumFeedInPower = maximum;
  }
}

/** By itself a required box passes unticked. */
function demandTick(field: FormlyFieldConfig): FormlyFieldConfig {
  return field.type === 'checkbox' && field.props?.required ? { ...field, validators: { validation: [Validators.requiredTrue] } } : field;
}
