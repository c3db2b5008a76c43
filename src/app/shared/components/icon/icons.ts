// The build reads only the files that main.ts leads to, so the type of drawings has to be named here.
// eslint-disable-next-line @typescript-eslint/triple-slash-reference
/// <reference path="./svg.d.ts" />
import consumption from '../../../../assets/img/icon/consumption.svg' with { loader: 'text' };
import evcs from '../../../../assets/img/icon/evcs.svg' with { loader: 'text' };
import grid from '../../../../assets/img/icon/grid.svg' with { loader: 'text' };
import gridRestriction from '../../../../assets/img/icon/gridRestriction.svg' with { loader: 'text' };
import gridStorage from '../../../../assets/img/icon/gridStorage.svg' with { loader: 'text' };
import megafon from '../../../../assets/img/icon/megafon.svg' with { loader: 'text' };
import offgrid from '../../../../assets/img/icon/offgrid.svg' with { loader: 'text' };
import production from '../../../../assets/img/icon/production.svg' with { loader: 'text' };
import storage from '../../../../assets/img/icon/storage.svg' with { loader: 'text' };

/** The form in which a drawing is shown without a request. The marks below let a bundle drop the drawings it doesn't use. */
const inline = (markup: string) => `data:image/svg+xml;utf8,${markup}`;

export const consumptionIcon = /* @__PURE__ */ inline(consumption);
export const evcsIcon = /* @__PURE__ */ inline(evcs);
export const gridIcon = /* @__PURE__ */ inline(grid);
export const gridRestrictionIcon = /* @__PURE__ */ inline(gridRestriction);
export const gridStorageIcon = /* @__PURE__ */ inline(gridStorage);
export const megafonIcon = /* @__PURE__ */ inline(megafon);
export const offgridIcon = /* @__PURE__ */ inline(offgrid);
export const productionIcon = /* @__PURE__ */ inline(production);
export const storageIcon = /* @__PURE__ */ inline(storage);

/** The system's own icons by the names under which every screen shows them: `addIcons(ICONS)`. */
export const ICONS = {
  'ax-consumption': consumptionIcon,
  'ax-evcs': evcsIcon,
  'ax-grid': gridIcon,
  'ax-grid-restriction': gridRestrictionIcon,
  'ax-grid-storage': gridStorageIcon,
  'ax-megafon': megafonIcon,
  'ax-offgrid': offgridIcon,
  'ax-production': productionIcon,
  'ax-storage': storageIcon,
};
