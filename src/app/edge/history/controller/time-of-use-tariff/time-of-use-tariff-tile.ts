/*
 * Describes a tile with two durations for a tariff controller: how long discharge was delayed and
 * how long the storage was charged from the grid. The row names are the texts of those two states.
 */
import cloudOutline from 'ionicons-svg/cloud-outline.svg' with { loader: 'text' };
import { Language } from '@shared/type/language';
import { State, TARIFF_STATES } from '@shared/utils/time-of-use-tariff-utils';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';
import type { DescribeDurations } from '../duration-tile';

export const TARIFF_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'cloud-outline', color: 'normal', drawing: cloudOutline },
  link: [id, 'scheduleChart'],
  // Asks for the locale at each formatting, so a value is written in the locale of that moment.
  format: seconds => formatSecondsToFullDuration(seconds, Language.numberLocale()),
  rows: [
    { name: translate.instant(TARIFF_STATES[State.DelayDischarge].text), channel: `${id}/DelayedTime` },
    { name: translate.instant(TARIFF_STATES[State.ChargeGrid].text), channel: `${id}/ChargedTime` },
  ],
});
