/*
 * Describes a tile with two durations, active and inactive, for one controller. The rows name the
 * channels that hold the seconds, the format turns these into a duration, and the link leads to a
 * page below the component's id.
 */
import swapVerticalOutline from 'ionicons-svg/swap-vertical-outline.svg' with { loader: 'text' };
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';

/**
 * The number locale is read when the description is made, not at each formatting.
 */
export const MODBUS_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'swap-vertical-outline', color: 'normal', drawing: swapVerticalOutline },
  link: [id, 'modbusTcpApi'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: [
    { name: translate.instant('MODBUS_TCP_API_READ_WRITE.CUMULATED_ACTIVE_TIME'), channel: `${id}/CumulatedActiveTime` },
    { name: translate.instant('MODBUS_TCP_API_READ_WRITE.CUMULATED_INACTIVE_TIME'), channel: `${id}/CumulatedInactiveTime` },
  ],
});
