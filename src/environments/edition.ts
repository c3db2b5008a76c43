import { links, PRODUCT_TYPES } from './links';
import { settings } from './settings';

/** What belongs to an edition of the client, wherever it runs. */
export interface Edition {
  readonly theme: 'TIRVANE' | 'Lumbrel' | 'Ardenix';
  readonly uiTitle: string;
  /** Short name of the unit at the site, and long name of the product. */
  readonly edgeShortName: string;
  readonly edgeLongName: string;
  readonly defaultLanguage: string;
  readonly docsUrlPrefix: string;
  readonly links: typeof links;
  readonly PRODUCT_TYPES: typeof PRODUCT_TYPES;
}

const docsUrlPrefix = settings.docsHost && `https://${settings.docsHost}/{language}/_/latest/qimo/`;
const common = { defaultLanguage: 'de', docsUrlPrefix, links, PRODUCT_TYPES };

export const TIRVANE: Edition = {
  theme: 'TIRVANE',
  uiTitle: 'Tirvane Online-Monitoring',
  edgeShortName: 'Qimo',
  edgeLongName: 'Tirvane',
  ...common,
};

export const LUMBREL: Edition = {
  theme: 'Lumbrel',
  uiTitle: 'Lumbrel Online-Monitoring',
  edgeShortName: 'Lumbrel',
  edgeLongName: 'Lumbrel',
  ...common,
};

export const ARDENIX: Edition = {
  theme: 'Ardenix',
  uiTitle: 'Ardenix',
  edgeShortName: 'Ardenix',
  edgeLongName: 'Ardenix',
  ...common,
};
