/*
 * Builds the Formly fields for the rating of the line-side meter fuse and for the feed-in limit.
 * In both, a select decides whether a field for a typed number is shown.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Translate } from '@shared/type/translate';
import { type FeedInLimitation, type LineSideMeterFuse, OTHER_RATING } from '../answers';
import { FeedInType } from '../enums';
import { numberField, shownWhile } from '../fields';

const RATINGS = [25, 32, 35, 40, 50, 63, 80, 100, 120];

export function ratingFields(translate: Translate): FormlyFieldConfig[] {
  const text = (name: string) => translate.instant(`INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.${name}`);
  // OTHER_RATING sits in the same select as the ratings in ampere; choosing it brings up
  // otherValue, which takes positive whole numbers only.
  const options = [...RATINGS.map(value => ({ value, label: `${value} A` })), { value: OTHER_RATING, label: text('OTHER') }];
  return [
    {
      key: 'fixedValue',
      type: 'select',
      props: { label: text('VALUE'), description: text('FIXED_VALUE_DESCRIPTION'), options, required: true },
    },
    shownWhile<LineSideMeterFuse>(
      fuse => fuse.fixedValue === OTHER_RATING,
      numberField('otherValue', { label: text('OTHER_VALUE'), min: 0, required: true }, 'onlyPositiveInteger'),
    ),
  ];
}

/** `proposal` is the maximum that stands there until the installer types another. */
export function getCommonFeedInLimitsFields(
  proposal: number,
  maxFeedInLimit: number,
  types: readonly FeedInType[],
  translate: Translate,
): FormlyFieldConfig[] {
  const text = (name: string) => translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${name}`);
  // The caller decides which types are offered and in what order. Each value is also the last part
  // of its text key, so a new type needs a text of that name.
  const options = types.map(value => ({ value, label: text(value) }));
  const maximum = numberField('maximumFeedInPower', {
    label: text('MAXIMUM_FEED_IN_VALUE'),
    description: text('MAXIMUM_VALUE_DESCRIPTION'),
    min: 0,
    max: maxFeedInLimit,
    required: true,
  });
  // Formly applies a defaultValue only where the model has none yet, so a maximum already in the
  // answers is not overwritten by it.
  return [
    { key: 'feedInType', type: 'select', props: { label: text('CHOOSE'), placeholder: text('PLACE_HOLDER'), options, required: true } },
    shownWhile<FeedInLimitation>(({ feedInType }) => feedInType === FeedInType.DYNAMIC_LIMITATION, { ...maximum, defaultValue: proposal }),
  ];
}
