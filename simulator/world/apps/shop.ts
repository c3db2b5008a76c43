/*
 * Builds a table from app ids to definitions, each joining texts, a picture and form fields with a
 * function that turns the filled form into components. The functions in an entry can look at the
 * Edge they are given, so obstacles and choices follow from what is configured at that moment.
 * Most entries get their components function from single; the charging stations share a larger
 * part made by station. The pictures are read from disk while the module loads, so an icon name
 * without a file makes the import fail.
 */
import { CODE, PeerError } from '../../errors.ts';
import type { JsonObject } from '../../json.ts';
import { implementing } from '../config.ts';
import type { Edge } from '../edge.ts';
import { NATURE } from '../natures.ts';
import { component } from '../plans.ts';
import type { AppDefinition, Setup } from './app.ts';
import { amount, checkbox, checked, input, ipAddress, note, relay, select } from './fields.ts';
import { picture } from './pictures.ts';

/**
 * Makes a check that gives an empty list when some enabled component implements the nature, and
 * the one message otherwise. Disabled components do not count, because implementing leaves them
 * out. The nature is fixed here, the Edge comes later, so one check can serve many apps.
 */
const needs = (nature: string, message: string) => (edge: Edge) => (implementing(edge.config, nature).length > 0 ? [] : [message]);
const needsRelays = needs(NATURE.output, 'Die App braucht ein <b>Relaisboard</b>.');
const needsStorage = needs(NATURE.storage, 'Die App braucht ein <b>Speichersystem</b>.');

/**
 * Gives the enabled stations in the order of the configuration. Ids that begin with evcsCluster,
 * the prefix that the cluster app below hands to id, are dropped, so that a cluster is neither
 * counted nor offered as one of its own stations.
 */
function stationsOf({ config }: Edge): string[] {
  return implementing(config, NATURE.station).filter(id => !id.startsWith('evcsCluster'));
}

/**
 * The part that the apps for a single charging station have in common, to be spread into their
 * entries. Only the factory and the proposed IP address differ between them; the texts and the
 * picture stay in the entry.
 */
function station(factoryId: string, usualIp: string): Pick<AppDefinition, 'categories' | 'cardinality' | 'fields' | 'components'> {
  return {
    categories: ['EVCS'],
    cardinality: 'MULTIPLE',
    // The result of amount is spread so that a hide expression can be added: with READ_ONLY
    // ticked, the smallest current is not asked for. The component still gets one, from the
    // default of 6 if the form left the key out.
    fields: () => [
      ipAddress(usualIp),
      checkbox('READ_ONLY', 'Nur anzeigen, nicht steuern'),
      { ...amount('MIN_CURRENT', 'Kleinster Ladestrom', 'A', 6, { min: 6, max: 32 }), expressions: { hide: 'model.READ_ONLY' } },
    ],
    // The defaults stand in only for keys that are missing; a null in the form is passed on as
    // null. They repeat what the form proposes, so a changed default for MIN_CURRENT belongs in
    // both places.
    components({ edge, alias, properties: { IP = null, READ_ONLY = false, MIN_CURRENT = 6 }, id }) {
      // An IP address may belong to one enabled station only. The app's own component is skipped,
      // as it would otherwise collide with itself when the app is saved again with the same
      // address.
      const other = stationsOf(edge).find(other => other !== id('evcs') && edge.config.components[other].properties['ip'] === IP);
      if (other) {
        throw new PeerError(CODE.refused, `Die IP-Adresse gehört schon zu ${edge.config.components[other].alias}`);
      }
      // The form asks for amperes and the component takes a thousandth of that unit, so 6 becomes
      // 6000. Spreading false adds nothing, which is how a read-only station ends up without a
      // controller. The calls of id('evcs') must agree within one setup, since the controller
      // refers to the station by that id.
      return {
        [id('evcs')]: component(factoryId, alias, { ip: IP, readOnly: READ_ONLY, minHwCurrent: 1000 * Number(MIN_CURRENT) }),
        ...(!READ_ONLY && { [id('ctrlEvcs')]: component('Controller.Evcs', alias, { 'evcs.id': id('evcs') }) }),
      };
    },
  };
}

/** An app that is one component, whose properties come from the form. */
function single(prefix: string, factoryId: string, toProperties: (form: JsonObject) => JsonObject = () => ({})) {
  // The definition fixes prefix and factory; alias, form and id arrive with each setup. Without
  // toProperties the form is ignored and the component gets no properties beyond what component
  // itself adds.
  return ({ alias, properties, id }: Setup) => ({ [id(prefix)]: component(factoryId, alias, toProperties(properties)) });
}

/**
 * Shared by both tariff apps. As single gets no third argument here, ZONE and ACCESS_TOKEN are not
 * handed to the controller. With satisfies the part is checked against AppDefinition while
 * components stays known as present; a plain Partial type would make it optional and the spread
 * entries incomplete.
 */
const TARIFF = {
  categories: ['TIME_OF_USE_TARIFF'],
  cardinality: 'SINGLE_IN_CATEGORY',
  misfits: needsStorage,
  components: single('ctrlEssTimeOfUseTariff', 'Controller.Ess.Time-Of-Use-Tariff'),
} satisfies Partial<AppDefinition>;

/** What owners add to their sites. */
export const SHOP: Record<string, AppDefinition> = {
  'App.Evcs.Keba': {
    name: 'Ladestation KEBA',
    shortName: 'KEBA',
    image: picture('car-sport', 'water'),
    about: 'Lädt Ihr Auto mit dem Strom, der sonst ins Netz ginge, oder so schnell es geht. Die Ladestation braucht eine feste IP-Adresse.',
    ...station('Evcs.Keba.KeContact', '192.168.25.11'),
  },
  'App.Evcs.HardyBarth': {
    name: 'Ladestation eCharge Hardy Barth',
    shortName: 'Hardy Barth',
    image: picture('flash', 'water'),
    about: 'Bindet einen Ladepunkt ein. Für eine Station mit zwei Ladepunkten installieren Sie die App zweimal.',
    ...station('Evcs.HardyBarth', '192.168.25.30'),
  },
  'App.Evcs.Cluster': {
    name: 'Multi-Ladepunkt-Management',
    shortName: 'Ladepark',
    categories: ['EVCS'],
    image: picture('git-network', 'water'),
    about: 'Teilt die Leistung des Anschlusses unter mehreren Ladestationen auf. Wer oben steht, lädt zuerst.',
    // One station still gives the message, two give an empty list. Disabled stations do not help,
    // as stationsOf leaves them out.
    obstacles: edge => (stationsOf(edge).length < 2 ? ['Installieren Sie zuerst <b>zwei Ladestationen</b>.'] : []),
    // Default order and options both come from the stations present when the form is built. The
    // comparison with the first station is worked out here and written into the expression: the
    // first gets "model.KEEP_FIRST && true", the others "model.KEEP_FIRST && false". So ticking
    // the box locks only the station that is first in the configuration, whatever order the form
    // holds.
    fields: edge => [
      {
        key: 'STATIONS',
        type: 'reorder-array',
        defaultValue: stationsOf(edge),
        templateOptions: {
          label: 'Reihenfolge der Ladestationen',
          required: true,
          selectOptions: stationsOf(edge).map(id => ({
            value: id,
            label: edge.config.components[id].alias,
            expressions: { lockedString: `model.KEEP_FIRST && ${id === stationsOf(edge)[0]}` },
          })),
        },
      },
      checkbox('KEEP_FIRST', 'Erste Station festhalten'),
      amount('LIMIT', 'Anschlussleistung', 'W', 22_000),
    ],
    components: single('evcsCluster', 'Evcs.Cluster.PeakShaving', form => ({
      'evcs.ids': form['STATIONS'],
      powerLimit: Number(form['LIMIT']),
    })),
  },
  'App.Heat.HeatPump': {
    name: 'Wärmepumpe „SG-Ready“',
    shortName: 'Wärmepumpe',
    categories: ['HEAT'],
    image: picture('thermometer', 'fire'),
    about: 'Empfiehlt der Wärmepumpe zu heizen, wenn Sonnenstrom übrig ist. Dafür braucht sie zwei Relais.',
    obstacles: needsRelays,
    // Each relay field names the key of the other in notIn. A renamed key therefore has to change
    // in both fields and in the mapping to outputLock and outputRecommendation.
    fields: edge => [
      note('Die Kontakte sind potentialfrei. <span class="warning">Lassen Sie sie von einer Fachkraft anschließen.</span>'),
      relay(edge, 'OUTPUT_1', 'Kontakt 1', { notIn: 'OUTPUT_2' }),
      relay(edge, 'OUTPUT_2', 'Kontakt 2', { notIn: 'OUTPUT_1' }),
    ],
    components: single('ctrlIoHeatPump', 'Controller.Io.HeatPump.SgReady', form => ({
      outputLock: form['OUTPUT_1'],
      outputRecommendation: form['OUTPUT_2'],
    })),
  },
  'App.Heat.CHP': {
    name: 'Blockheizkraftwerk',
    shortName: 'BHKW',
    categories: ['HEAT', 'LOAD_CONTROL'],
    image: picture('flame', 'fire'),
    obstacles: needsRelays,
    // Condition and message are both expressions over the form's model, hence the quotes within
    // quotes around the text. The comparison is strict: 20 and 80 pass, while 80 and 80 bring
    // "Muss kleiner sein als 80 %".
    fields: edge => [
      relay(edge, 'OUTPUT', 'Ausgang'),
      checked(amount('LOW', 'Einschalten unter', '%', 20), 'model.LOW < model.HIGH', "'Muss kleiner sein als ' + model.HIGH + ' %'"),
      amount('HIGH', 'Ausschalten über', '%', 80, { min: 0, max: 100 }),
    ],
    components: single('ctrlChpSoc', 'Controller.CHP.SoC', form => ({
      outputChannelAddress: form['OUTPUT'],
      lowThreshold: Number(form['LOW']),
      highThreshold: Number(form['HIGH']),
    })),
  },
  'App.LoadControl.ManualRelay': {
    name: 'Manuelle Relaissteuerung',
    shortName: 'Relais',
    categories: ['LOAD_CONTROL'],
    cardinality: 'MULTIPLE',
    image: picture('toggle', 'sun'),
    obstacles: needsRelays,
    fields: edge => [relay(edge, 'OUTPUT', 'Ausgang')],
    components: single('ctrlIoFixDigitalOutput', 'Controller.Io.FixDigitalOutput', form => ({ outputChannelAddress: form['OUTPUT'] })),
  },
  'App.LoadControl.Threshold': {
    name: 'Schwellwertsteuerung',
    shortName: 'Schwellwert',
    categories: ['LOAD_CONTROL'],
    cardinality: 'MULTIPLE',
    image: picture('options', 'sun'),
    obstacles: needsRelays,
    // Whatever shape the form gives the value with isMulti is passed on unconverted, under the
    // same property name that the manual relay app uses for its one output.
    fields: edge => [relay(edge, 'OUTPUTS', 'Ausgänge', { isMulti: true })],
    components: single('ctrlChannelSingleThreshold', 'Controller.IO.ChannelSingleThreshold', form => ({
      outputChannelAddress: form['OUTPUTS'],
    })),
  },
  'App.TimeOfUseTariff.Hourly': {
    name: 'Börsenstromtarif',
    image: picture('stats-chart', 'leaf'),
    about: 'Spart den Speicher für die teuren Stunden auf und lädt ihn, wenn der Strom günstig ist.',
    fields: () => [select('ZONE', 'Gebotszone', { DE: 'Deutschland', AT: 'Österreich' })],
    ...TARIFF,
  },
  'App.TimeOfUseTariff.Provider': {
    name: 'Tarif Ihres Stromanbieters',
    shortName: 'Anbietertarif',
    image: picture('pricetags', 'leaf'),
    fields: () => [input('ACCESS_TOKEN', 'Zugangsschlüssel', { type: 'password' })],
    ...TARIFF,
  },
  'App.Meter.Consumption': {
    name: 'Verbrauchszähler',
    categories: ['METER'],
    cardinality: 'MULTIPLE',
    image: picture('speedometer', 'sun'),
    // The option keys of MODEL are factory ids, and the cases repeat them to propose a matching
    // unit id: 6 for Socomec, 7 for KDK. Another meter needs an option and a case with the same
    // key.
    fields: () => [
      select('MODEL', 'Modell', { 'Meter.Socomec.Threephase': 'Socomec', 'Meter.KDK.2PUCT': 'KDK' }),
      {
        ...input('UNIT_ID', 'Modbus Unit-ID', {
          type: 'number',
          defaultValueOptions: [
            {
              field: 'MODEL',
              cases: [
                { case: 'Meter.Socomec.Threephase', defaultValue: 6 },
                { case: 'Meter.KDK.2PUCT', defaultValue: 7 },
              ],
            },
          ],
        }),
        wrappers: ['formly-wrapper-default-of-cases'],
      },
    ],
    // Written out instead of using single, because here the form chooses the factory. The type is
    // what lets deviceKindOf count the meter as a consumer in the site's flows.
    components: ({ alias, properties: { MODEL, UNIT_ID }, id }) => ({
      [id('meter')]: component(String(MODEL), alias, { type: 'CONSUMPTION_METERED', modbusUnitId: Number(UNIT_ID) }),
    }),
  },
  'App.Ess.FixActivePower': {
    name: 'Manuelle Be- und Entladung',
    shortName: 'Feste Leistung',
    categories: ['ESS'],
    image: picture('battery-charging', 'leaf'),
    misfits: needsStorage,
    fields: () => [amount('POWER', 'Leistung', 'W', 2000)],
    components: single('ctrlFixActivePower', 'Controller.Ess.FixActivePower', form => ({ power: Number(form['POWER']) })),
  },
  'App.Ess.PeakShaving': {
    name: 'Lastspitzenkappung',
    categories: ['ESS'],
    image: picture('trending-down', 'leaf'),
    // The pattern ignores case and matches anywhere in the product type, so "Brana 10" and
    // "brana-6" are both turned away, while "maxil-92" passes.
    misfits: ({ record }) => (/brana/i.test(record.producttype) ? ['Nur für <b>Gewerbespeicher</b>.'] : []),
    fields: () => [amount('PEAK', 'Entladen über', 'W', 30_000), amount('RECHARGE', 'Laden unter', 'W', 15_000)],
    components: single('ctrlPeakShaving', 'Controller.Symmetric.PeakShaving', form => ({
      peakShavingPower: Number(form['PEAK']),
      rechargePower: Number(form['RECHARGE']),
    })),
  },
  // Without a picture of its own.
  'App.Api.ModbusTcp': {
    name: 'Modbus/TCP Schreibzugriff',
    shortName: 'Modbus/TCP',
    categories: ['API'],
    // HAS_PORT only shows or hides the port field. The component looks at PORT alone and takes 502
    // if it is missing or null, so the number in the description has to agree with that fallback.
    fields: () => [
      {
        wrappers: ['formly-safe-input-wrapper'],
        templateOptions: { label: 'Eigener Port', description: 'Sonst gilt 502.', pathToDisplayValue: 'HAS_PORT', displayType: 'boolean' },
        fieldGroup: [
          checkbox('HAS_PORT', 'Eigenen Port verwenden'),
          { ...input('PORT', 'Port', { type: 'number', min: 1, max: 65_535 }), expressions: { hide: '!model.HAS_PORT' } },
        ],
      },
    ],
    components: single('ctrlApiModbusTcp', 'Controller.Api.ModbusTcp.ReadWrite', form => ({ port: Number(form['PORT'] ?? 502) })),
    warnings: () => ['Jeder im Netzwerk kann jetzt den Speicher steuern', 'Die Garantie kann erlöschen'],
  },
};
