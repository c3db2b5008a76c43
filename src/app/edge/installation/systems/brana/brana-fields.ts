import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Translate } from '@shared/type/translate';
import type { FeedInLimitation } from '../../answers';
import { EmsType, FeedInSetting, FeedInType, SystemId } from '../../enums';
import { shownWhile } from '../../fields';
import { FEED_IN_POWER_FACTOR_OPTIONS } from '../../tables';

const VARIANTS = [
  [SystemId.TIRVANE_BRANA_6, EmsType.SECOND_GENERATION],
  [SystemId.TIRVANE_BRANA_10, EmsType.FIRST_GENERATION],
  [SystemId.TIRVANE_BRANA_10_GEN_2, EmsType.SECOND_GENERATION],
  [SystemId.TIRVANE_BRANA_15, EmsType.SECOND_GENERATION],
  [SystemId.TIRVANE_BRANA_20, EmsType.SECOND_GENERATION],
  [SystemId.TIRVANE_BRANA_30, EmsType.SECOND_GENERATION],
] as const;

/** The models that come with this kind of EMS box; all where the Backend knows none. */
export function variantsFor(emsType: string | null): SystemId[] {
  return VARIANTS.filter(([, box]) => !emsType || box === emsType).map(([systemId]) => systemId);
}

/** What a Brana's inverter wants to know beside the limit of the feed-in. */
export function inverterFields(translate: Translate): FormlyFieldConfig[] {
  const text = (name: string) => translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${name}`);
  const options = [
    { value: FeedInSetting.QuEnableCurve, label: text('QU_ENABLED_CURVE') },
    { value: FeedInSetting.PuEnableCurve, label: text('PU_ENABLED_CURVE') },
    { value: FeedInSetting.FixedPowerFactor, label: text('FIXED_POWER_FACTOR') },
  ];
  return [
    { key: 'naProtection', type: 'checkbox', props: { label: text('NA_PROTECTION') } },
    {
      key: 'feedInSetting',
      type: 'radio',
      props: { label: text('CHOOSE'), description: text('FEED_IN_SETTING_DESCRIPTION'), options, required: true },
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
