/*
 * Visits the steps of the installation wizard without walking through them one by one. A `Run`
 * describes a commissioning, and `step` turns one of its tags into a screen: it stores the answers
 * and the position in the session storage, reloads, and taps inside the step. `refusing`,
 * `withBattery` and `configured` wrap such a screen and add to its `before`, so they can be
 * nested. The stored position is an index into the run's tags, so their order decides which step
 * opens.
 */
import type { Page } from '@playwright/test';
import type { Screen } from './screen.ts';

const path = '/overview/installation';

const PERSON = {
  lastName: 'Sommer',
  firstName: 'Clara',
  street: 'Am Hang 7',
  zip: '94469',
  city: 'Talheim',
  country: 'de',
  email: 'clara@example.com',
  emailConfirm: 'clara@example.com',
  phone: '+49 991 5550177',
};

/**
 * The base for each stored run. `step` spreads the run's `ibn` over it and then the row's
 * `answers`, replacing whole top-level keys: the `location` of the 'protocol-system' row drops
 * `isEqualToCustomerData` instead of being merged with it.
 */
const ANSWERS = {
  showViewCount: true,
  installer: { ...PERSON, companyName: 'Elektro Winter GmbH', lastName: 'Winter', firstName: 'Jonas', email: 'jonas@example.com' },
  customer: PERSON,
  location: { isEqualToCustomerData: true },
};

/** A commissioning under way: its site, its steps in their order, and what has been answered. */
interface Run {
  /**
   * The site that `step` stores, and on which it gives the administrator the role of installer.
   */
  edgeId: string;
  /**
   * Tags separated by white space, in the order of the wizard. Line breaks and indentation between
   * them do not count, because `step` splits at any run of white space.
   */
  tags: string;
  /**
   * Laid over `ANSWERS`, so it holds only what differs or is added.
   */
  ibn: object;
}

const PEOPLE = 'protocol-installer protocol-customer protocol-system';
/**
 * Three tags that open each run, so a run's own tags begin at index 3. Adding one here shifts
 * every later position.
 */
const START = 'pre-installation pre-installation-update configuration-system';
const END = 'configuration-summary configuration-execute protocol-serial-numbers';

/**
 * Stops at the step that is shown, since nothing after it is needed to find its index:
 * 'protocol-avu-box' is at 4.
 */
const BRANA_6: Run = {
  edgeId: 'edge80',
  tags: `${START} configuration-system-variant protocol-avu-box`,
  ibn: { systemId: 'Tirvane Brana 6', avu: { isIncluded: true, serialNumber: 'KBA123456789' } },
};

/**
 * The longest run, with 18 tags: 'pre-installation' is at 0, 'protocol-pv' at 12 and 'completion'
 * at 17. Some of its answers are repeated as app properties in `configured`.
 */
const BRANA_20: Run = {
  edgeId: 'edge80',
  tags: `${START} configuration-system-variant ${PEOPLE} configuration-ess-limiter-14a configuration-emergency-reserve
    configuration-energy-flow-direction-meter configuration-line-side-meter-fuse configuration-mppt-selection protocol-pv
    protocol-feed-in-limitation ${END} completion`,
  ibn: {
    systemId: 'Tirvane Brana 20',
    emergencyReserve: { isEnabled: true, isReserveSocEnabled: true, minValue: 5, value: 35 },
    energyFlowMeter: { meter: 'COMMERCIAL_METER', value: 400 },
    lineSideMeterFuse: { category: 1, fixedValue: -1, otherValue: 70 },
    mppt: { mppt1: true, mppt2: false },
    pv: { dc: [{ isSelected: true, alias: 'Süddach', value: 8200, orientation: 'West', modulesPerString: 20 }, { isSelected: false }] },
    feedInLimitation: { feedInType: 'EXTERNAL_LIMITATION', feedInSetting: 'FIXED_POWER_FACTOR', fixedPowerFactor: 'LAGGING_0_95' },
  },
};

const MAXIL_30: Run = {
  edgeId: 'edge83',
  tags: `${START} configuration-sub-system configuration-system-variant ${PEOPLE} configuration-emergency-reserve
    configuration-line-side-meter-fuse configuration-maxil-modbusbridge protocol-feed-in-limitation ${END} completion`,
  ibn: { systemId: 'Netztrennstelle \n    (Maxil 30 mit Notstromversorgung)', feedInLimitation: { feedInType: 'DYNAMIC_LIMITATION' } },
};

/**
 * Ends with 'protocol-checklist' where the other long runs end with 'completion'.
 */
const MAXIL_92: Run = {
  edgeId: 'edge85',
  tags: `${START} configuration-sub-system ${PEOPLE} configuration-ess-limiter-14a configuration-line-side-meter-fuse
    protocol-feed-in-limitation configuration-grid-setting ${END} protocol-checklist`,
  ibn: { systemId: 'Tirvane Maxil 92' },
};

/**
 * Spread into the last row, which adds a `multiStepField` where only the second of eight entries
 * is still false.
 */
const UP_TO_F = { connectInverter: true, ipAddress: [true, true, true], url: true, enterPassword: true, startConfiguration: true };

/** Goes on with the run at one of its steps, as after a reload. */
function step(run: Run, tag: string, { name = tag, answers = {}, taps = [] as string[], shows = 'ax-form' } = {}): Screen {
  // Everything is turned into text, because the session storage keeps nothing else. A tag missing
  // from the run would give the index -1, so each row must name a tag of its own run. The check
  // for `MAXIL_30` compares the object itself; a copy of that run would get the other `emsType`.
  const stored = {
    edge: JSON.stringify({ id: run.edgeId }),
    ibn: JSON.stringify({ ...ANSWERS, ...run.ibn, ...answers }),
    viewIndex: String(run.tags.split(/\s+/).indexOf(tag)),
    emsType: run === MAXIL_30 ? 'null' : 'wyr013',
  };
  // `shows` is looked for inside the step's element. Rows that expect something outside it, such
  // as the alert of 'list of limitations', spread the finished screen and replace `shows`.
  return {
    name,
    path,
    // The wrappers below replace this function and therefore call it themselves; without that call
    // the role and the version would be lost.
    before: site =>
      site.peer('set', {
        users: { 'admin@example.com': { edges: { [run.edgeId]: 'installer' } } },
        edges: { [run.edgeId]: { host: { latestVersion: '2025.6.1' } } },
      }),
    steps: async (page: Page) => {
      // The session storage belongs to the origin of the page, so this can happen only after the
      // address is open. The entries are passed as an argument because the function runs in the
      // browser and cannot see `stored`.
      await page.evaluate(entries => Object.assign(sessionStorage, entries), stored);
      // The storage outlives a reload in the same tab, so the wizard starts again with these
      // entries in place.
      await page.reload();
      for (const tap of taps) {
        // Tied to the step's tag, so the first tap waits until that step has appeared after the
        // reload. `first()` is needed because a click on several matches would fail.
        await page.locator(`${tag} ${tap}`).first().click();
      }
    },
    shows: `${tag} ${shows}`,
  };
}

/** The same with a request that the peer refuses. */
function refusing(method: string, screen: Screen): Screen {
  const fault = { id: 'refusal', on: { method }, error: { code: 1, message: 'Refused' } };
  // Both changes are sent at the same time and neither may rely on the other. A screen without a
  // `before` is fine, since Promise.all accepts undefined.
  return { ...screen, before: site => Promise.all([screen.before?.(site), site.peer('fault', fault)]) };
}

/** The same on a site whose battery and inverter tell their serial numbers. */
function withBattery(screen: Screen): Screen {
  const components = { battery0: { factoryId: 'Battery.Tirvane.Brana' }, batteryInverter0: { factoryId: 'GoodWe.BatteryInverter' } };
  return {
    ...screen,
    // Written for edge80, so it has an effect only on the Brana runs.
    before: site => Promise.all([screen.before?.(site), site.peer('set', { edges: { edge80: { config: { components } } } })]),
  };
}

/** The same on a site that holds the answers. */
function configured(screen: Screen): Screen {
  // Mirrors answers of `BRANA_20`, such as the reserve of 35, the ratio of 400 and the alias
  // 'Süddach'. Change both together, or the site no longer holds what the run has answered.
  const properties = {
    SAFETY_COUNTRY: 'GERMANY',
    FEED_IN_TYPE: 'EXTERNAL_LIMITATION',
    FEED_IN_SETTING: 'LAGGING_0_95',
    HAS_EMERGENCY_RESERVE: true,
    EMERGENCY_RESERVE_ENABLED: true,
    EMERGENCY_RESERVE_SOC: 35,
    HAS_ESS_LIMITER_14A: true,
    GRID_METER_CATEGORY: 'COMMERCIAL_METER',
    CT_RATIO_FIRST: 400,
    HAS_MPPT_1: true,
    ALIAS_MPPT_1: 'Süddach',
  };
  const apps = [{ appId: 'App.TIRVANE.Brana.20', alias: 'Tirvane Brana 20', properties }];
  // Bound to edge80 like `withBattery`, and safe to nest: the 'refused protocol' row runs the
  // changes of `step`, `configured` and `refusing`.
  return { ...screen, before: site => Promise.all([screen.before?.(site), site.peer('set', { edges: { edge80: { apps } } })]) };
}

/**
 * A row's name falls back to its tag, so rows that visit a tag again pass a name of their own.
 */
export default [
  { name: 'key', path, shows: 'pre-installation input' },
  step(BRANA_20, 'pre-installation-update', { shows: '.line' }),
  step(BRANA_20, 'configuration-system'),
  step(BRANA_20, 'configuration-system-variant', { taps: ['ion-radio'] }),
  step(MAXIL_92, 'configuration-sub-system', { taps: ['ion-radio'], shows: '.hint' }),
  step(MAXIL_30, 'configuration-system-variant', { name: 'kind of Maxil 30', taps: ['.next'], shows: '.fault' }),
  step(BRANA_6, 'protocol-avu-box'),
  step(BRANA_20, 'protocol-installer'),
  step(BRANA_20, 'protocol-customer'),
  step(BRANA_20, 'protocol-system', { answers: { location: { isCorporateClient: true, zip: '1' } }, taps: ['.next'], shows: '.fault' }),
  step(BRANA_20, 'configuration-ess-limiter-14a'),
  step(BRANA_20, 'configuration-emergency-reserve'),
  step(MAXIL_30, 'configuration-emergency-reserve', { name: 'coupler' }),
  step(BRANA_20, 'configuration-energy-flow-direction-meter'),
  { ...step(BRANA_20, 'protocol-feed-in-limitation', { name: 'list of limitations', taps: ['ion-select'] }), shows: 'ion-alert button' },
  step(BRANA_20, 'configuration-line-side-meter-fuse'),
  step(MAXIL_30, 'configuration-line-side-meter-fuse', { name: 'fuse of a Maxil' }),
  step(MAXIL_30, 'configuration-maxil-modbusbridge'),
  step(BRANA_20, 'configuration-mppt-selection'),
  step(BRANA_20, 'protocol-pv'),
  step(BRANA_20, 'protocol-feed-in-limitation'),
  step(MAXIL_30, 'protocol-feed-in-limitation', { name: 'dynamic limitation' }),
  step(MAXIL_92, 'configuration-grid-setting'),
  step(BRANA_20, 'configuration-summary'),
  step(BRANA_20, 'configuration-execute', { shows: '.components' }),
  withBattery(step(BRANA_20, 'configuration-execute', { name: 'configuration that is due', shows: 'p.care:not([role])' })),
  withBattery(step(BRANA_20, 'protocol-serial-numbers', { shows: 'ax-serial-number-wrapper' })),
  configured(step(BRANA_20, 'completion', { shows: '.back' })),
  step(MAXIL_30, 'configuration-execute', { name: 'components one by one', shows: '.components' }),
  refusing('addAppInstance', step(BRANA_20, 'configuration-execute', { name: 'refused app', shows: '.hint.stop' })),
  step(MAXIL_30, 'protocol-serial-numbers', {
    name: 'serial numbers that never came',
    answers: { draft: { counts: { numberOfTowers: 1, numberOfModulesPerTower: 9 } } },
    taps: ['.hint.care', '.next'],
    shows: '.fault',
  }),
  refusing('submitSetupProtocol', configured(step(BRANA_20, 'completion', { name: 'refused protocol', shows: '.hint.stop' }))),
  { ...refusing('getEdge', step(BRANA_20, 'protocol-pv', { name: 'refused site' })), shows: 'installation .banner' },
  step(MAXIL_92, 'protocol-checklist'),
  step(MAXIL_92, 'protocol-checklist', {
    name: 'checklist at the wizard',
    answers: { checklist: { ...UP_TO_F, multiStepField: [true, false, true, true, true, true, true, true] } },
  }),
] satisfies Screen[];
