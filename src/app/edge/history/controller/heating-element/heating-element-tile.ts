/*
 * Describes the tile that shows how long a heating element ran at each of three levels. No row has
 * a filter, so an unused level keeps its line, unlike in the heat pump's tile.
 */
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';

export const HEATING_ELEMENT_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'flame', color: 'normal', drawing: flame },
  link: [id, 'heatingelementchart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: [1, 2, 3].map(level => ({
    name: translate.instant('Edge.History.ACTIVE_DURATION_WITH_LEVEL', { level }),
    channel: `${id}/Level${level}CumulatedTime`,
  })),
});
