/*
 * Maps kinds of components to the card that shows them on the live page. Most keys are written out
 * as factory ids, while two come from NATURES and stand for what a component can do rather than
 * for one factory. Several keys share a card class: the time slot variant of peak shaving reuses
 * the symmetric card and differs by the dialog it passes as an input. An entry may carry isAllowed
 * as a further condition. Keys are case-sensitive and the spelling varies between Controller.IO
 * and Controller.Io, so a new entry has to match its factory id letter for letter.
 */
import { isCluster } from '@shared/edge/cluster-stations';
import { NATURES } from '@shared/edge/natures';
import { EdgePermission } from '@shared/type/permissions';
import type { CardTable } from './live-cards';
import { Controller_ChannelthresholdComponent } from './controller/channel-threshold/channel-threshold-card';
import { Controller_ChpSocComponent } from './controller/chp/chp-card';
import { DelayedSellToGridComponent } from './controller/delayed-sell-to-grid/delayed-sell-to-grid-card';
import { EvcsCard } from './controller/evcs/evcs-card';
import { Evcs_Api_ClusterComponent } from './controller/evcs-cluster/evcs-cluster-card';
import { FixActivePowerCard } from './controller/fix-active-power/fix-active-power-card';
import { FixDigitalOutputCard } from './controller/fix-digital-output/fix-digital-output-card';
import { GridOptimizedChargeCard } from './controller/grid-optimized-charge/grid-optimized-charge-card';
import { Controller_Io_HeatpumpComponent } from './controller/heat-pump/heat-pump-card';
import { HeatingElementCard } from './controller/heating-element/heating-element-card';
import { ModbusTcpApiCard } from './controller/modbus-tcp-api/modbus-tcp-api-card';
import { Controller_Asymmetric_PeakShavingComponent } from './controller/peak-shaving/asymmetric-peak-shaving-card';
import { Controller_Symmetric_PeakShavingComponent, TIME_SLOT_DIALOG } from './controller/peak-shaving/symmetric-peak-shaving-card';
import { Controller_Io_ChannelSingleThresholdComponent } from './controller/single-threshold/single-threshold-card';
import { TimeOfUseTariffCard } from './controller/time-of-use-tariff/time-of-use-tariff-card';

/** The cards of controllers. They load together, once the monitor has its numbers: nothing of the first page may import this file. */
export const CONTROLLER_CARDS: CardTable = {
  // What decides about the storage.
  'Controller.Ess.Time-Of-Use-Tariff': { column: 'middle', card: TimeOfUseTariffCard },
  'Controller.Ess.GridOptimizedCharge': { column: 'middle', card: GridOptimizedChargeCard },
  'Controller.Ess.FixActivePower': { column: 'middle', card: FixActivePowerCard },
  'Controller.Ess.DelayedSellToGrid': { column: 'middle', card: DelayedSellToGridComponent },
  'Controller.Symmetric.PeakShaving': { column: 'middle', card: Controller_Symmetric_PeakShavingComponent },
  'Controller.Asymmetric.PeakShaving': { column: 'middle', card: Controller_Asymmetric_PeakShavingComponent },
  'Controller.TimeslotPeakshaving': {
    column: 'middle',
    card: Controller_Symmetric_PeakShavingComponent,
    inputs: { dialog: TIME_SLOT_DIALOG },
  },
  'Controller.Api.ModbusTcp.ReadWrite': { column: 'middle', card: ModbusTcpApiCard, isAllowed: EdgePermission.isModbusTcpApiWidgetAllowed },

  // What switches loads. A cluster of charging stations has a card of its own.
  [NATURES.Evcs]: {
    column: 'middle',
    card: EvcsCard,
    // This entry is keyed by a nature, which components of different factories can share, so the
    // key alone doesn't rule out a cluster. The factory id is checked first: without a component,
    // or with an empty factory id, the answer is false and isCluster isn't asked. A single
    // charging station passes both checks and gets this card, while a component that isCluster
    // recognises is left to the two cluster entries below. The edge plays no part in the decision.
    isAllowed: (_edge, component) => !!component?.factoryId && !isCluster(component),
  },
  'Evcs.Cluster.PeakShaving': { column: 'middle', card: Evcs_Api_ClusterComponent },
  'Evcs.Cluster.SelfConsumption': { column: 'middle', card: Evcs_Api_ClusterComponent },
  [NATURES.ChannelThresholdController]: { column: 'middle', card: Controller_ChannelthresholdComponent },
  'Controller.ChannelThreshold': { column: 'middle', card: Controller_ChannelthresholdComponent },
  'Controller.Io.FixDigitalOutput': { column: 'middle', card: FixDigitalOutputCard },
  'Controller.CHP.SoC': { column: 'middle', card: Controller_ChpSocComponent },
  'Controller.IO.HeatingElement': { column: 'middle', card: HeatingElementCard },
  'Controller.Io.HeatPump.SgReady': { column: 'middle', card: Controller_Io_HeatpumpComponent },
  'Controller.IO.ChannelSingleThreshold': { column: 'middle', card: Controller_Io_ChannelSingleThresholdComponent },
};
