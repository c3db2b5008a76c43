import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';

export const SINGLE_THRESHOLD = 'Controller.IO.ChannelSingleThreshold';

/** The controllers of single relays, disabled ones too: they have a past. */
export function getDigitalOutputs(config: EdgeConfig): EdgeComponent[] {
  return ['Controller.Io.FixDigitalOutput', SINGLE_THRESHOLD].flatMap(factoryId => config.getComponentsByFactory(factoryId));
}
