/*
 * Decides which tiles the history of a site shows, and in which order. placeTiles goes through the
 * widgets of a configuration, looks each name up in a table and returns a record with the tile's
 * class, its inputs and a key. A name without an entry is left out, as is one whose check refuses
 * the edge. Several controllers share a class and differ only in the inputs that the table gives
 * them.
 */
import type { Type } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { WidgetClassName, WidgetName, Widgets } from '@shared/edge/widgets';
import { EdgePermission } from '@shared/type/permissions';
import { ConsumptionTile } from './common/consumption/consumption-tile';
import { EnergyTile } from './common/energy-monitor/energy-tile';
import { GridTile } from './common/grid/grid-tile';
import { ProductionTile } from './common/production/production-tile';
import { RatioTile } from './common/ratio/ratio-tile';
import { AUTARCHY, SELF_CONSUMPTION } from './common/ratio/ratios';
import { StorageTile } from './common/storage/storage-tile';
import { CHANNEL_THRESHOLD_DURATIONS } from './controller/channel-threshold/channel-threshold-tile';
import { ChpSocWidgetComponent } from './controller/chp/chp-tile';
import { DIGITAL_OUTPUT_DURATIONS } from './controller/digital-output/digital-output-tile';
import { OPTIMIZED_CHARGE_DURATIONS } from './controller/grid-optimized-charge/grid-optimized-charge-tile';
import { HEAT_PUMP_DURATIONS } from './controller/heat-pump/heat-pump-tile';
import { HEATING_ELEMENT_DURATIONS } from './controller/heating-element/heating-element-tile';
import { MODBUS_DURATIONS } from './controller/modbus-tcp-api/modbus-tcp-api-tile';
import { TARIFF_DURATIONS } from './controller/time-of-use-tariff/time-of-use-tariff-tile';
import { DurationTile } from './controller/duration-tile';
import { LimitTile } from './controller/limit-tile';

interface TilePlace {
  readonly tile: Type<unknown>;
  /**
   * The same for each component of that name. The keys must be inputs of the tile's class, which
   * the type can't check. A componentId is added by placeTiles and would replace one given here.
   */
  readonly inputs?: Record<string, unknown>;
  /**
   * Without this check the tile is allowed. An undefined result refuses it just as false does.
   */
  readonly isAllowed?: (edge: Edge) => boolean | undefined;
}

/** Which tile stands for which entry of a configuration's widgets. */
const HISTORY_TILES: Partial<Record<WidgetName, TilePlace>> = {
  // The whole site
  Energymonitor: { tile: EnergyTile },
  Common_Autarchy: { tile: RatioTile, inputs: { ratio: AUTARCHY } },
  Common_Selfconsumption: { tile: RatioTile, inputs: { ratio: SELF_CONSUMPTION } },
  Storage: { tile: StorageTile },
  Grid: { tile: GridTile },
  Common_Production: { tile: ProductionTile },
  Consumption: { tile: ConsumptionTile },

  // What steers the storage
  'Controller.Api.ModbusTcp.ReadWrite': {
    tile: DurationTile,
    inputs: { describe: MODBUS_DURATIONS },
    isAllowed: EdgePermission.isModbusTcpApiWidgetAllowed,
  },
  'Controller.Asymmetric.PeakShaving': { tile: LimitTile, inputs: { page: 'asymmetricpeakshavingchart' } },
  'Controller.Symmetric.PeakShaving': { tile: LimitTile, inputs: { page: 'symmetricpeakshavingchart' } },
  'Controller.TimeslotPeakshaving': { tile: LimitTile, inputs: { page: 'timeslotpeakshavingchart' } },
  'Controller.Ess.DelayedSellToGrid': { tile: LimitTile, inputs: { page: 'delayedselltogridchart', icon: 'ax-grid-storage' } },
  'Controller.Ess.GridOptimizedCharge': { tile: DurationTile, inputs: { describe: OPTIMIZED_CHARGE_DURATIONS } },
  'Controller.Ess.Time-Of-Use-Tariff': { tile: DurationTile, inputs: { describe: TARIFF_DURATIONS } },

  // What switches loads
  Controller_ChannelThreshold: { tile: DurationTile, inputs: { describe: CHANNEL_THRESHOLD_DURATIONS } },
  Controller_Io_Digital_Outputs: { tile: DurationTile, inputs: { describe: DIGITAL_OUTPUT_DURATIONS } },
  'Controller.CHP.SoC': { tile: ChpSocWidgetComponent },
  'Controller.IO.HeatingElement': { tile: DurationTile, inputs: { describe: HEATING_ELEMENT_DURATIONS } },
  'Controller.Io.HeatPump.SgReady': { tile: DurationTile, inputs: { describe: HEAT_PUMP_DURATIONS } },
};

export interface PlacedTile {
  /** The same one keeps its tile, wherever that moves. */
  readonly key: string;
  readonly tile: Type<unknown>;
  /**
   * Has a componentId only where the tile is about a single component.
   */
  readonly inputs: Record<string, unknown>;
  readonly isWide: boolean;
}

/** The energy chart on every site, then the tiles about all of it, then those about single components. */
export function placeTiles(edge: Edge, { classes, list }: Widgets): PlacedTile[] {
  // The energy chart is put in front and the Set drops a second one: ['Grid', 'Energymonitor']
  // becomes Energymonitor, Grid. The other names keep their order. An empty componentId marks an
  // entry as being about the whole site.
  const ofSite = [...new Set<WidgetClassName>(['Energymonitor', ...classes])].map(name => ({ name, componentId: '' }));
  return [...ofSite, ...list].flatMap(({ name, componentId }) => {
    // Falls back to an empty object, since taking undefined apart would throw. The tile is then
    // undefined and the entry is dropped below.
    const { tile, inputs, isAllowed } = HISTORY_TILES[name] ?? {};
    // Name and id together tell two controllers of one kind apart, as well as two widgets of one
    // component. For an entry about the site the key is just the name, and spreading the empty id
    // adds nothing to the inputs.
    return tile && (!isAllowed || isAllowed(edge))
      ? [{ key: name + componentId, tile, inputs: { ...inputs, ...(componentId && { componentId }) }, isWide: name === 'Energymonitor' }]
      : [];
  });
}
