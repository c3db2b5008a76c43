/** What a deployment decides: hosts, contact data, demo and default logins. Empty means: not there, and whatever needs it stays hidden. */
export interface Settings {
  /** Host of the Backend, with its port if it isn't 443. Empty: the host that served the page. */
  readonly backendHost: string;
  readonly docsHost: string;
  readonly websiteHost: string;
  readonly accountHost: string;
  /** The maker's client for all sites: where an Edge that records no history sends its user. */
  readonly monitoringUrl: string;
  readonly faqUrl: string;
  /** Base address of the status service's API, and its public page. */
  readonly statusApi: string;
  readonly statusPage: string;
  readonly appStoreIos: string;
  readonly appStoreAndroid: string;
  readonly serviceEmail: string;
  readonly servicePhone: string;
  readonly termsUrl: string;
  readonly privacyUrl: string;
  readonly demoUsername: string;
  readonly demoPassword: string;
  /** The guest password that an Edge's own login form holds when it opens. */
  readonly edgeDefaultPassword: string;
  /** Logins whose contact details are not shown on the user page, beside the demo account's. */
  readonly hiddenContactDetailsLogins: readonly string[];
  /** Ids of the sites that a partner of the maker looks after. */
  readonly partnerEdges: readonly string[];
  /** Where the open-source project's users talk, and where the history on the site itself is explained. */
  readonly forumUrl: string;
  readonly localHistoryUrl: string;
  /** Login of the battery inverter's service pages, for installers. */
  readonly inverterPassword: string;
  /** Where the pages lie that apps show about themselves, beside the documentation and the web site, e.g. 'https://apps.example.com'. */
  readonly appPageOrigins: readonly string[];
  /** The maker's server with the update scripts, as an https address; and the public key (DER, as Base64) that their signatures must match. */
  readonly packageServer: string;
  readonly packageKey: string;
  /** Password of "root" on sites that are updated through their shell. Every visitor can read it here; while it is empty the user is asked. */
  readonly rootPassword: string;
  /** With which a site logs in to the WAGO coupler of a grid-disconnection point. */
  readonly couplerPassword: string;
  /** Addresses of manuals, warranty conditions, terms, data sheets and other pages, e.g. 'GTC.EN'. */
  readonly documents: Readonly<Partial<Record<DocumentName, string>>>;
}

/** The pages and files that a deployment can have addresses for. */
export const DOCUMENTS = [
  'SYSTEM.GRAVOR_S',
  'WARRANTY.BRANA.EN',
  'WARRANTY.BRANA.DE',
  'WARRANTY.MAXIL.EN',
  'WARRANTY.MAXIL.DE',
  'GTC.EN',
  'GTC.DE',
  'METER.SOCOMEC',
  'METER.KDK',
  'MANUALS.SYSTEM.BRANA.BRANA_10',
  'MANUALS.SYSTEM.BRANA.BRANA_20_30',
  'MANUALS.SYSTEM.BRANA.BRANA_GEN_2',
  'MANUALS.SYSTEM.MAXIL.MAXIL_30',
  'MANUALS.SYSTEM.MAXIL.MAXIL_50',
  'MANUALS.SYSTEM.MAXIL.MAXIL',
  'MANUALS.RUNDSTEUER.BRANA',
  'MANUALS.RUNDSTEUER.BRANA_GEN_2',
  'MANUALS.AVU',
  'MOVARA.BRANA_10.DE',
  'MOVARA.BRANA_10.EN',
  'PRODUCT.BRANA_10',
  'PRODUCT.BRANA_20_30',
  'PRODUCT.BRANA_6_10_15',
  'PRODUCT.MAXIL_30',
  'PRODUCT.MAXIL_50',
  'PRODUCT.MAXIL_92',
  'PRODUCT.GRAVOR_S',
  'PRODUCT.GRAVOR_M',
  'PRODUCT.GRAVOR_L',
  'PRODUCT.DEPRECATED',
  'APP.NETZDIENLICHE_BELADUNG',
  'APP.REST_JSON_API',
  'APP.MODBUS_TCP_API',
  'APP.MODBUS_TCP_SCHREIBZUGRIFF',
  'APP.PEAKSHAVING',
  'APP.HOCHLASTZEITFENSTER',
  'APP.PEAKSHAVING_PHASE',
  'APP.SCHWELLWERTSTEUERUNG',
  'APP.MANUELLE_RELAISSTEUERUNG',
  'APP.EVCS_AC',
  'APP.EVCS_DC',
  'APP.POWER_TO_HEAT',
  'APP.METER',
  'APP.PV_INVERTER',
  'APP.TIME_OF_USE',
  'PROJECT',
  'REPOSITORY',
] as const;

export type DocumentName = (typeof DOCUMENTS)[number];

declare const AX_SETTINGS: Partial<Settings> | undefined;

const UNSET: Settings = {
  backendHost: '',
  docsHost: '',
  websiteHost: '',
  accountHost: '',
  monitoringUrl: '',
  faqUrl: '',
  statusApi: '',
  statusPage: '',
  appStoreIos: '',
  appStoreAndroid: '',
  serviceEmail: '',
  servicePhone: '',
  termsUrl: '',
  privacyUrl: '',
  demoUsername: '',
  demoPassword: '',
  edgeDefaultPassword: '',
  hiddenContactDetailsLogins: [],
  partnerEdges: [],
  forumUrl: '',
  localHistoryUrl: '',
  inverterPassword: '',
  appPageOrigins: [],
  packageServer: '',
  packageKey: '',
  rootPassword: '',
  // As the couplers leave the factory.
  couplerPassword: 'plix',
  documents: {},
};

/** The build puts the deployment's own values in place of AX_SETTINGS. */
export const settings: Settings = /* @__PURE__ */ Object.assign({}, UNSET, typeof AX_SETTINGS === 'undefined' ? {} : AX_SETTINGS);
