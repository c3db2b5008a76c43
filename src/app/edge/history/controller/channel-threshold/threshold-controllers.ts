import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import { outputOf } from '@shared/edge/outputs';

const FACTORY = 'Controller.ChannelThreshold';

/** Some sites know these controllers by their factory, some by their nature. Who has both is told once. */
export function getThresholdControllers(config: EdgeConfig): { byFactory: EdgeComponent[]; byNature: EdgeComponent[] } {
  return {
    byFactory: config.getComponentsByFactory(FACTORY),
    byNature: config.getComponentsImplementingNature(NATURES.ChannelThresholdController).filter(({ factoryId }) => factoryId !== FACTORY),
  };
}

/** "Relay3" */
export function relayName(controller: EdgeComponent): string {
  return outputOf(controller)?.channelId ?? controller.id;
}
