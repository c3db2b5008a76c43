import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import { outputOf } from '@shared/edge/outputs';

/** Some sites know these controllers by their factory, some by their nature. */
export function getThresholdControllers(config: EdgeConfig): { byFactory: EdgeComponent[]; byNature: EdgeComponent[] } {
  return {
    byFactory: config.getComponentsByFactory('Controller.ChannelThreshold'),
    byNature: config.getComponentsImplementingNature(NATURES.ChannelThresholdController),
  };
}

/** "Relay3" */
export function relayName(controller: EdgeComponent): string {
  return outputOf(controller)?.channelId ?? controller.id;
}
