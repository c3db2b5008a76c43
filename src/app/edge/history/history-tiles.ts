import type { Type } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { WidgetClass, WidgetFactory, WidgetNature, Widgets } from '@shared/edge/widgets';
import { EdgePermission } from '@shared/type/permissions';
import { EnergyTile } from './common/energy-monitor/energy-tile';

interface TilePlace {
  readonly tile?: Type<unknown>;
  readonly inputs?: Record<string, unknown>;
  readonly isAllowed?: (edge: Edge) => boolean | undefined;
}

/** Which tile stands for which entry of a configuration's widgets. */
const HISTORY_TILES: Partial<Record<WidgetClass | WidgetNature | WidgetFactory, TilePlace>> = {
  // The whole site
  Energymonitor: { tile: EnergyTile },
  Common_Autarchy: {},
  Common_Selfconsumption: {},
  Storage: {},
  Grid: {},
  Common_Production: {},
  Consumption: {},

  // What steers the storage
  'Controller.Api.ModbusTcp.ReadWrite': { isAllowed: EdgePermission.isModbusTcpApiWidgetAllowed },
  'Controller.Asymmetric.PeakShaving': {},
  'Controller.Symmetric.PeakShaving': {},
  'Controller.TimeslotPeakshaving': {},
  'Controller.Ess.DelayedSellToGrid': {},
  'Controller.Ess.GridOptimizedCharge': {},
  'Controller.Ess.Time-Of-Use-Tariff': {},

  // What switches loads
  Controller_ChannelThreshold: {},
  Controller_Io_Digital_Outputs: {},
  'Controller.CHP.SoC': {},
  'Controller.IO.HeatingElement': {},
  'Controller.Io.HeatPump.SgReady': {},
};

export interface PlacedTile {
  readonly tile: Type<unknown>;
  readonly inputs: Record<string, unknown>;
  readonly isWide: boolean;
}

/** The energy chart on every site, then the tiles about all of it, then those about single components. */
export function placeTiles(edge: Edge, { classes, list }: Widgets): PlacedTile[] {
  const ofSite = [...new Set<WidgetClass>(['Energymonitor', ...classes])].map(name => ({ name, componentId: '' }));
  return [...ofSite, ...list].flatMap(({ name, componentId }) => {
    const { tile, inputs, isAllowed } = HISTORY_TILES[name] ?? {};
    return tile && (!isAllowed || isAllowed(edge))
      ? [{ tile, inputs: { ...inputs, ...(componentId && { componentId }) }, isWide: name === 'Energymonitor' }]
      : [];
  });
}
