import consumption from '@assets/img/icon/consumption.svg' with { loader: 'text' };
import evcs from '@assets/img/icon/evcs.svg' with { loader: 'text' };
import grid from '@assets/img/icon/grid.svg' with { loader: 'text' };
import gridRestriction from '@assets/img/icon/grid-restriction.svg' with { loader: 'text' };
import gridStorage from '@assets/img/icon/grid-storage.svg' with { loader: 'text' };
import megafon from '@assets/img/icon/megafon.svg' with { loader: 'text' };
import offgrid from '@assets/img/icon/offgrid.svg' with { loader: 'text' };
import production from '@assets/img/icon/production.svg' with { loader: 'text' };
import storage from '@assets/img/icon/storage.svg' with { loader: 'text' };

/** The system's own icons by the names under which every screen shows them: `addIcons(ICONS)`. */
export const ICONS = {
  'ax-consumption': consumption,
  'ax-evcs': evcs,
  'ax-grid': grid,
  'ax-grid-restriction': gridRestriction,
  'ax-grid-storage': gridStorage,
  'ax-megafon': megafon,
  'ax-offgrid': offgrid,
  'ax-production': production,
  'ax-storage': storage,
};
