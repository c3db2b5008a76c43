import type { Type } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { WidgetClass, WidgetFactory, WidgetNature } from '@shared/edge/widgets';
import { EdgePermission } from '@shared/type/permissions';
import { ConsumptionCard } from './common/consumption/consumption-card';
import { ProductionCard } from './common/production/production-card';
import { AUTARCHY, RatioCard, SELF_CONSUMPTION } from './common/ratio/ratio-card';
import { GridCard } from './common/grid/grid-card';
import { StorageComponent } from './common/storage/storage-card';
import { EnergymonitorComponent } from './common/energy-monitor/energy-monitor';
import { FixActivePowerCard } from './controller/fix-active-power/fix-active-power-card';
import { EvcsClusterCard } from './controller/evcs-cluster/cluster-card';
import { isCluster } from '@shared/edge/cluster-stations';
import { GravorCard } from './system/gravor/gravor-card';
import { NATURES } from '@shared/edge/natures';

export interface CardPlace {
  readonly column: 'left' | 'middle';
  /** A row without a card shows nothing. */
  readonly card?: Type<unknown>;
  readonly inputs?: Record<string, unknown>;
  readonly isAllowed?: (edge: Edge, component?: EdgeComponent) => boolean | undefined;
}

/** Which card stands for which entry of a configuration's widgets, and where. */
export const LIVE_CARDS: Partial<Record<WidgetClass | WidgetNature | WidgetFactory, CardPlace>> = {
  Energymonitor: { column: 'left', card: EnergymonitorComponent },
  Common_Autarchy: { column: 'middle', card: RatioCard, inputs: { ratio: AUTARCHY } },
  Common_Selfconsumption: { column: 'middle', card: RatioCard, inputs: { ratio: SELF_CONSUMPTION } },
  Storage: { column: 'middle', card: StorageComponent },
  Grid: { column: 'middle', card: GridCard },
  Common_Production: { column: 'middle', card: ProductionCard },
  Consumption: { column: 'middle', card: ConsumptionCard },

  'System.Tirvane.Gravor.S': { column: 'left', card: GravorCard, inputs: { title: 'Tirvane Gravor S' } },
  'System.Tirvane.Gravor.L': { column: 'left', card: GravorCard, inputs: { title: 'Tirvane Gravor L' } },

  // A cluster has a card of its own.
  [NATURES.Evcs]: {
    column: 'middle',
    isAllowed: (_edge, component) => !!component?.factoryId && !isCluster(component),
  },
  'Evcs.Cluster.PeakShaving': { column: 'middle', card: EvcsClusterCard },
  'Evcs.Cluster.SelfConsumption': { column: 'middle', card: EvcsClusterCard },
  [NATURES.ChannelThresholdController]: { column: 'middle' },
  'Controller.ChannelThreshold': { column: 'middle' },
  'Controller.Io.FixDigitalOutput': { column: 'middle' },
  'Controller.Api.ModbusTcp.ReadWrite': { column: 'middle', isAllowed: EdgePermission.isModbusTcpApiWidgetAllowed },
  'Controller.CHP.SoC': { column: 'middle' },
  'Controller.IO.HeatingElement': { column: 'middle' },
  'Controller.Io.HeatPump.SgReady': { column: 'middle' },
  'Controller.Symmetric.PeakShaving': { column: 'middle' },
  'Controller.Asymmetric.PeakShaving': { column: 'middle' },
  'Controller.TimeslotPeakshaving': { column: 'middle' },
  'Controller.Ess.DelayedSellToGrid': { column: 'middle' },
  'Controller.IO.ChannelSingleThreshold': { column: 'middle' },
  'Controller.Ess.Time-Of-Use-Tariff': { column: 'middle' },
  'Controller.Ess.FixActivePower': { column: 'middle', card: FixActivePowerCard },
  'Controller.Ess.GridOptimizedCharge': { column: 'middle' },
};
