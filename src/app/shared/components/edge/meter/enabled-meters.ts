import type { EdgeComponent, EdgeConfig } from '../edgeconfig';

/** A meter that knows both the newer and the older nature is found twice, and counts once. */
export function getEnabledMeters(config: EdgeConfig): EdgeComponent[] {
  const meters = new Set(config.getComponentsImplementingNature('io.ardenix.edge.meter.api.ElectricityMeter'));
  return [...meters].filter(({ isEnabled }) => isEnabled);
}
