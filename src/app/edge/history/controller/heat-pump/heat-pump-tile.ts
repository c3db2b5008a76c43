/*
 * Describes the tile that shows how long a heat pump was in each of its states.
 */
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import { HEAT_PUMP } from '@shared/edge/heat-pump';
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import { type DescribeDurations, FILTER_NULL_WITH_THRESHOLD } from '../duration-tile';

/**
 * The rows are listed by hand, regular operation first and lock last, unlike the bars of
 * heatPumpChart, which start with lock. States counted for 59 seconds or less are left out.
 */
export const HEAT_PUMP_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'flame', color: 'warning', drawing: flame },
  link: [id, 'heatpumpchart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: [HEAT_PUMP.regular, HEAT_PUMP.recommendation, HEAT_PUMP.forceOn, HEAT_PUMP.lock].map(({ text, time }) => ({
    name: translate.instant(text),
    channel: `${id}/${time}`,
    filter: FILTER_NULL_WITH_THRESHOLD,
  })),
});
