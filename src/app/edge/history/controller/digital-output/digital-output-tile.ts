/*
 * Describes the tile that shows how long each relay was active, with one row per controller of
 * getDigitalOutputs. The component argument goes unused, and the link holds no component id. The
 * rows have no filter, so a relay that was not on at all still has its line.
 */
import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';
import { activeTimeOf } from '../relay-chart';
import { getDigitalOutputs } from './digital-outputs';

export const DIGITAL_OUTPUT_DURATIONS: DescribeDurations = (translate, _component, config) => ({
  title: translate.instant('Edge.Index.Widgets.FIX_DIGITAL_OUTPUT'),
  icon: { name: 'power-outline', color: 'normal', drawing: powerOutline },
  link: ['digitaloutputchart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: getDigitalOutputs(config).map(controller => ({ name: METER_ALIAS_OR_ID(controller), channel: activeTimeOf(controller) })),
});
