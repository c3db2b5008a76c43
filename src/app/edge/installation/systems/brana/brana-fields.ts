/*
 * Builds the Formly fields that ask for the inverter's settings next to the feed-in limit: a
 * toggle, the choice of a feed-in setting, and two fields that appear only after certain answers.
 * All of them write to the keys of one feed-in answer, and the conditions of the last two read
 * that same answer. The list of settings is exported because the summary looks up its labels
 * there.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Translate } from '@shared/type/translate';
import type { FeedInLimitation } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import { shownWhile } from '../../fields';
import { FEED_IN_POWER_FACTOR_OPTIONS, type Option } from '../../tables';

/**
 * The value is what the answer stores, the label only what is shown.
 */
export function feedInSettings(translate: Translate): Option<FeedInSetting>[] {
  const option = (value: FeedInSetting, name: string) => ({
    value,
    label: translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${name}`),
  });
  return [
    option(FeedInSetting.QuEnableCurve, 'QU_ENABLED_CURVE'),
    option(FeedInSetting.PuEnableCurve, 'PU_ENABLED_CURVE'),
    option(FeedInSetting.FixedPowerFactor, 'FIXED_POWER_FACTOR'),
  ];
}

/** What a Brana's inverter wants to know beside the limit of the feed-in. */
export function inverterFields(translate: Translate): FormlyFieldConfig[] {
  // The last condition below reads feedInType, which no field here sets;
  // getCommonFeedInLimitsFields has the field for it.
  const text = (name: string) => translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${name}`);
  return [
    { key: 'naProtection', type: 'toggle', props: { label: text('NA_PROTECTION') } },
    {
      key: 'feedInSetting',
      type: 'radio',
      props: {
        label: text('CHOOSE'),
        description: text('FEED_IN_SETTING_DESCRIPTION'),
        options: feedInSettings(translate),
        required: true,
      },
    },
    shownWhile<FeedInLimitation>(({ feedInSetting }) => feedInSetting === FeedInSetting.FixedPowerFactor, {
      key: 'fixedPowerFactor',
      type: 'select',
      props: { label: text('CONSTANT_VALUE'), options: FEED_IN_POWER_FACTOR_OPTIONS(), required: true },
    }),
    shownWhile<FeedInLimitation>(({ feedInType }) => feedInType === FeedInType.EXTERNAL_LIMITATION, {
      key: 'isManualProperlyFollowedAndRead',
      type: 'checkbox',
      props: { label: text('EXTERNAL_CONTROLLER_CHECK'), required: true },
    }),
  ];
}
