/*
 * Describes a tile with one row for each threshold controller, telling how long its relay was
 * active. The component passed in is ignored, as the tile stands for all these controllers at once
 * and finds them in the config. The locale is read on each call, so the durations follow the
 * language of that moment.
 */
import radioButtonOnOutline from 'ionicons-svg/radio-button-on-outline.svg' with { loader: 'text' };
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';
import { activeTimeOf } from '../relay-chart';
import { getThresholdControllers, relayName } from './threshold-controllers';

export const CHANNEL_THRESHOLD_DURATIONS: DescribeDurations = (translate, _component, config) => {
  const { byFactory, byNature } = getThresholdControllers(config);
  return {
    title: translate.instant('Edge.Index.Widgets.Channeltreshold.TITLE'),
    icon: { name: 'radio-button-on-outline', color: 'normal', drawing: radioButtonOnOutline },
    link: ['channelthresholdchart'],
    format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
    rows: [...byFactory, ...byNature].map(controller => ({
      // A component that nobody has named bears its id as its alias.
      name: controller.alias === controller.id ? relayName(controller) : controller.alias,
      channel: activeTimeOf(controller),
    })),
  };
};
