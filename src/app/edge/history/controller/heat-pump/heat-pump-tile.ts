import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';
import { STATES } from './heat-pump-states';

export const HEAT_PUMP_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'flame', color: 'warning', drawing: flame },
  link: [id, 'heatpumpchart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: [STATES.regular, STATES.recommendation, STATES.forceOn, STATES.lock].map(({ text, time }) => ({
    name: translate.instant(text),
    channel: `${id}/${time}`,
    filter: seconds => Number(seconds) > 59,
  })),
});
