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
  /** Addresses of manuals, warranty conditions, terms and data sheets by their place in the link table, e.g. 'GTC.EN'. */
  readonly documents: Readonly<Record<string, string>>;
}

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
