/*
 * Holds the names of products, apps, components and libraries as constant tables, most of the
 * first three kinds with the address of a page. Two small helpers make the linked entries while
 * the module loads: one looks up an address in `settings.documents` by its key, the other puts a
 * folder behind the address of the repository. Both turn a missing address into an empty string,
 * so a linked entry has a `url` in either case. Some entries of `App` are plain strings, and
 * libraries carry a name alone.
 */
import { settings } from '../../environments/settings';

/** A thing with a page of its own. Where the deployment knows no address, it is just named. */
interface Linked {
  readonly name: string;
  /**
   * Empty where the deployment has no address, so check it before making a link of it.
   */
  readonly url: string;
}

/**
 * TypeScript keeps types and values apart, so this type and the table of the same name below can
 * share one name and one import. The three aliases are the same type to the compiler: it accepts
 * an app where a product is asked for.
 */
export type Product = Linked;
export type App = Linked;
export type ArdenixComponent = Linked;
/**
 * Has no address at all. A linked entry fits this type too, because it also has a name, so code
 * that must tell them apart has to look for `url`.
 */
export interface Library {
  readonly name: string;
}

/**
 * A mistyped key raises no error here: the lookup finds nothing and the entry just loses its
 * address.
 */
const linked = (name: string, place: string): Linked => ({ name, url: settings.documents[place] ?? '' });
/**
 * Takes a folder in the repository, not a key of the settings. A slash at the end of the
 * repository's address would be doubled.
 */
const source = (name: string, folder: string): Linked => {
  const repository = settings.documents['REPOSITORY'];
  // Without the check, a missing repository would give `undefined/tree/develop/...`, which would
  // pass for an address. With it, the folder `io.ardenix.edge.meter.pqplus` ends up behind
  // `/tree/develop/`, or the whole `url` is empty.
  return { name, url: repository ? `${repository}/tree/develop/${folder}` : '' };
};

/**
 * The four products with this key share one address, so a change in the settings moves all four.
 */
const DEPRECATED = 'PRODUCT.DEPRECATED';

/**
 * The addresses are read once, as the module loads. The settings have to be complete by then, and
 * a later change to them does not reach the tables.
 */
export const Product = {
  BRANA_10: linked('Tirvane Brana 10', 'PRODUCT.BRANA_10'),
  BRANA_20_30: linked('Tirvane Brana 20 & 30', 'PRODUCT.BRANA_20_30'),
  BRANA_6_10_15: linked('Tirvane Brana 6, 10 & 15', 'PRODUCT.BRANA_6_10_15'),
  MAXIL_30: linked('Tirvane Maxil 30', 'PRODUCT.MAXIL_30'),
  MAXIL_50: linked('Tirvane Maxil 50', 'PRODUCT.MAXIL_50'),
  MAXIL_92: linked('Tirvane Maxil 92', 'PRODUCT.MAXIL_92'),
  BROSK: linked('Tirvane Brosk', DEPRECATED),
  ULVO_HYBRID_10: linked('Tirvane Ulvo Hybrid 10', DEPRECATED),
  ULVO_HYBRID_GW: linked('Tirvane Ulvo Hybrid GW', DEPRECATED),
  ULVO_HYBRID_AC_GW: linked('Tirvane Ulvo Hybrid AC GW', DEPRECATED),
  GRAVOR_S: linked('Tirvane Gravor S', 'PRODUCT.GRAVOR_S'),
  GRAVOR_M: linked('Tirvane Gravor M', 'PRODUCT.GRAVOR_M'),
  GRAVOR_L: linked('Tirvane Gravor L', 'PRODUCT.GRAVOR_L'),
} as const;

/** After some apps stand the names of the devices and services that they work with. */
export const App = {
  NETZDIENLICHE_BELADUNG: linked('Qimo App Netzdienliche Beladung', 'APP.NETZDIENLICHE_BELADUNG'),
  REST_JSON_API: linked('Qimo App Rest/JSON lesend', 'APP.REST_JSON_API'),
  MODBUS_TCP_API: linked('Qimo App Modbus/TCP lesend', 'APP.MODBUS_TCP_API'),
  MODBUS_TCP_SCHREIBZUGRIFF: linked('Qimo App Modbus/TCP Schreibzugriff', 'APP.MODBUS_TCP_SCHREIBZUGRIFF'),
  PEAKSHAVING: linked('Qimo App Lastspitzenkappung', 'APP.PEAKSHAVING'),
  HOCHLASTZEITFENSTER: linked('Qimo App Hochlastzeitfenster', 'APP.HOCHLASTZEITFENSTER'),
  PEAKSHAVING_PHASE: linked('Qimo App Phasengenaue Lastspitzenkappung', 'APP.PEAKSHAVING_PHASE'),
  SCHWELLWERTSTEUERUNG: linked('Qimo App Schwellwertsteuerung', 'APP.SCHWELLWERTSTEUERUNG'),
  MANUELLE_RELAISSTEUERUNG: linked('Qimo App Manuelle Relaissteuerung', 'APP.MANUELLE_RELAISSTEUERUNG'),

  EVCS_AC: linked('Qimo App AC-Ladestation', 'APP.EVCS_AC'),
  KEBA: 'KEBA',
  HARDY_BARTH: 'Hardy Barth eCharge',
  MENNEKES: 'Mennekes',

  EVCS_DC: linked('Qimo App DC-Ladestation', 'APP.EVCS_DC'),
  IES_KEYWATT: 'IES Keywatt',
  ALPITRONIC: 'Alpitronic Hypercharger',

  POWER_TO_HEAT: linked('Qimo App Power-to-Heat', 'APP.POWER_TO_HEAT'),
  HEIZSTAB: 'Heizstab',
  BHKW: 'Blockheizkraftwerk (BHKW)',
  WAERMEPUMPE: 'SG-Ready Wärmepumpe',

  METER: linked('Qimo App Erzeugungs- und Verbrauchszähler', 'APP.METER'),
  SOCOMEC: 'SOCOMEC',
  KDK: 'KDK',
  JANITZA: 'Janitza',
  CARLO_GAVAZZI: 'CARLO GAVAZZI',
  DISCOVERGY: 'Discovergy',

  PV_INVERTER: linked('Qimo App PV-Wechselrichter', 'APP.PV_INVERTER'),
  KACO: 'KACO',
  SMA: 'SMA',
  KOSTAL: 'Kostal',
  FRONIUS: 'Fronius',
  SOLAREDGE: 'SolarEdge',

  TIME_OF_USE: linked('Qimo App Dynamischer Stromtarif', 'APP.TIME_OF_USE'),
  AWATTAR: 'Awattar HOURLY',
  TIBBER: 'Tibber',
  CORRENTLY: 'STROMDAO Corrently',
  RABOT_CHARGE: 'rabot.charge',
  ENTSO_E: 'ENTSO-E',
  SWISSPOWER: 'Swisspower',
} as const;

/**
 * Both addresses hang on the one `REPOSITORY` setting: without it, both entries are only named.
 */
export const ArdenixComponent = {
  PQ_PLUS_ZAEHLER: source('PQ-Plus Zähler', 'io.ardenix.edge.meter.pqplus'),
  SDM630_ZAEHLER: source('SDM 630 Zähler', 'io.ardenix.edge.meter.microcare.sdm630'),
} as const;

/** First those of the site's and the Backend's software, then the client's own. */
export const Library = {
  ASSERTJ: { name: 'AssertJ' },
  BOUNCY_CASTLE: { name: 'Bouncy Castle' },
  CAFFEINE: { name: 'Caffeine' },
  COMMONS_CODEC: { name: 'Apache Commons Codec' },
  COMMONS_COMPRESS: { name: 'Apache Commons Compress' },
  COMMONS_IO: { name: 'Apache Commons IO' },
  COMMONS_LANG: { name: 'Apache Commons Lang' },
  COMMONS_MATH: { name: 'Apache Commons Math' },
  FLYWAY: { name: 'Flyway' },
  GRADLE: { name: 'Gradle' },
  HTTP_CLIENT: { name: 'Apache HttpClient' },
  JACKSON: { name: 'Jackson' },
  JAKARTA_MAIL: { name: 'Jakarta Mail' },
  JETTY: { name: 'Eclipse Jetty' },
  JNA: { name: 'Java Native Access' },
  JUNIT: { name: 'JUnit' },
  LOG4J: { name: 'Apache Log4j' },
  LOGBACK: { name: 'Logback' },
  MICROMETER: { name: 'Micrometer' },
  MOCKITO: { name: 'Mockito' },
  NETTY: { name: 'Netty' },
  OKHTTP: { name: 'OkHttp' },
  PAHO: { name: 'Eclipse Paho' },
  POSTGRESQL: { name: 'PostgreSQL JDBC' },
  PROTOBUF: { name: 'Protocol Buffers' },
  QUARTZ: { name: 'Quartz' },
  RETROFIT: { name: 'Retrofit' },
  SERIAL_COMM: { name: 'jSerialComm' },
  SLF4J: { name: 'SLF4J' },
  SNAKE_YAML: { name: 'SnakeYAML' },
  TESTCONTAINERS: { name: 'Testcontainers' },
  ZSTD: { name: 'Zstandard' },

  ANGULAR: { name: 'Angular' },
  CHARTJS: { name: 'Chart.js' },
  CHARTJS_ANNOTATION: { name: 'chartjs-plugin-annotation' },
  CHARTJS_DATALABELS: { name: 'chartjs-plugin-datalabels' },
  IONIC: { name: 'Ionic' },
  IONICONS: { name: 'Ionicons' },
  NGX_FORMLY: { name: 'ngx-formly' },
  NGX_TRANSLATE: { name: 'ngx-translate' },
  PLAYWRIGHT: { name: 'Playwright' },
  RXJS: { name: 'RxJS' },
  TYPESCRIPT: { name: 'TypeScript' },
  VITEST: { name: 'Vitest' },
} as const;
