/*
 * Holds the fixed tables of names from which the lines of the changelog are put together. They are
 * filled once, when the module loads: small helpers turn a short id into the key of a document,
 * look it up in `settings.documents` and keep the address beside the name. Addresses of source
 * folders are built from that of the repository instead. Where there is none, the address is an
 * empty string, and `link` in the building blocks then gives the bare name. Tables and types share
 * their names, so one import brings both.
 */
import { type DocumentName, settings } from '@environments/settings';

/** A thing with a page of its own. Where the deployment knows no address, it is just named. */
interface Linked {
  readonly name: string;
  /**
   * Empty if the deployment has no address, never undefined. `link` decides by this whether it
   * writes an anchor.
   */
  readonly url: string;
}

/**
 * This and the next two are the same type under three names. They tell the reader what is meant,
 * but the compiler lets an app pass as a product.
 */
export type Product = Linked;
export type App = Linked;
export type ArdenixComponent = Linked;
/**
 * Has no address, so `library` lists plain names. A `Linked` fits here as well, since it has a
 * name, too.
 */
export interface Library {
  readonly name: string;
}

/** Of a group's documents, what stands behind the group's name. */
type IdOf<Group extends string, Name = DocumentName> = Name extends `${Group}.${infer Id}` ? Id : never;

/**
 * The type makes sure that the key is a known one, not that the deployment has an address for it:
 * a missing one becomes the empty string here.
 */
const page = (name: string, id: DocumentName): Linked => ({ name, url: settings.documents[id] ?? '' });
/**
 * `IdOf` lets through only ids whose full key is a document's name, so a misspelt one does not
 * compile. 'BRANA_10' leads to the key 'PRODUCT.BRANA_10'. Without an id the key is
 * 'PRODUCT.DEPRECATED', which gives Brosk and the Ulvo Hybrid models their common page.
 */
const product = (name: string, id: IdOf<'PRODUCT'> = 'DEPRECATED'): Linked => page(name, `PRODUCT.${id}`);
/**
 * Has no default, unlike `product`: an app without a document of its own does not compile.
 */
const app = (name: string, id: IdOf<'APP'>): Linked => page(name, `APP.${id}`);
/**
 * The check keeps a missing repository from giving an address that begins with
 * 'undefined/tree/develop/'.
 */
const source = (name: string, folder: string): Linked => {
  const repository = settings.documents['REPOSITORY'];
  return { name, url: repository ? `${repository}/tree/develop/${folder}` : '' };
};

/** Earlier models share one page. */
export const Product = {
  BRANA_10: product('Tirvane Brana 10', 'BRANA_10'),
  BRANA_20_30: product('Tirvane Brana 20 & 30', 'BRANA_20_30'),
  BRANA_6_10_15: product('Tirvane Brana 6, 10 & 15', 'BRANA_6_10_15'),
  MAXIL_30: product('Tirvane Maxil 30', 'MAXIL_30'),
  MAXIL_50: product('Tirvane Maxil 50', 'MAXIL_50'),
  MAXIL_92: product('Tirvane Maxil 92', 'MAXIL_92'),
  BROSK: product('Tirvane Brosk'),
  ULVO_HYBRID_10: product('Tirvane Ulvo Hybrid 10'),
  ULVO_HYBRID_GW: product('Tirvane Ulvo Hybrid GW'),
  ULVO_HYBRID_AC_GW: product('Tirvane Ulvo Hybrid AC GW'),
  GRAVOR_S: product('Tirvane Gravor S', 'GRAVOR_S'),
  GRAVOR_M: product('Tirvane Gravor M', 'GRAVOR_M'),
  GRAVOR_L: product('Tirvane Gravor L', 'GRAVOR_L'),
} as const;

/** After some apps stand the names of the devices and services that they work with. */
export const App = {
  NETZDIENLICHE_BELADUNG: app('Qimo App Netzdienliche Beladung', 'NETZDIENLICHE_BELADUNG'),
  REST_JSON_API: app('Qimo App Rest/JSON lesend', 'REST_JSON_API'),
  MODBUS_TCP_API: app('Qimo App Modbus/TCP lesend', 'MODBUS_TCP_API'),
  MODBUS_TCP_SCHREIBZUGRIFF: app('Qimo App Modbus/TCP Schreibzugriff', 'MODBUS_TCP_SCHREIBZUGRIFF'),
  PEAKSHAVING: app('Qimo App Lastspitzenkappung', 'PEAKSHAVING'),
  HOCHLASTZEITFENSTER: app('Qimo App Hochlastzeitfenster', 'HOCHLASTZEITFENSTER'),
  PEAKSHAVING_PHASE: app('Qimo App Phasengenaue Lastspitzenkappung', 'PEAKSHAVING_PHASE'),
  SCHWELLWERTSTEUERUNG: app('Qimo App Schwellwertsteuerung', 'SCHWELLWERTSTEUERUNG'),
  MANUELLE_RELAISSTEUERUNG: app('Qimo App Manuelle Relaissteuerung', 'MANUELLE_RELAISSTEUERUNG'),

  EVCS_AC: app('Qimo App AC-Ladestation', 'EVCS_AC'),
  KEBA: 'KEBA',
  HARDY_BARTH: 'Hardy Barth eCharge',
  MENNEKES: 'Mennekes',

  EVCS_DC: app('Qimo App DC-Ladestation', 'EVCS_DC'),
  IES_KEYWATT: 'IES Keywatt',
  ALPITRONIC: 'Alpitronic Hypercharger',

  POWER_TO_HEAT: app('Qimo App Power-to-Heat', 'POWER_TO_HEAT'),
  HEIZSTAB: 'Heizstab',
  BHKW: 'Blockheizkraftwerk (BHKW)',
  WAERMEPUMPE: 'SG-Ready Wärmepumpe',

  METER: app('Qimo App Erzeugungs- und Verbrauchszähler', 'METER'),
  SOCOMEC: 'SOCOMEC',
  KDK: 'KDK',
  JANITZA: 'Janitza',
  CARLO_GAVAZZI: 'CARLO GAVAZZI',
  DISCOVERGY: 'Discovergy',

  PV_INVERTER: app('Qimo App PV-Wechselrichter', 'PV_INVERTER'),
  KACO: 'KACO',
  SMA: 'SMA',
  KOSTAL: 'Kostal',
  FRONIUS: 'Fronius',
  SOLAREDGE: 'SolarEdge',

  TIME_OF_USE: app('Qimo App Dynamischer Stromtarif', 'TIME_OF_USE'),
  AWATTAR: 'Awattar HOURLY',
  TIBBER: 'Tibber',
  CORRENTLY: 'STROMDAO Corrently',
  RABOT_CHARGE: 'rabot.charge',
  ENTSO_E: 'ENTSO-E',
  SWISSPOWER: 'Swisspower',
} as const;

/**
 * The second argument goes into the address unchanged, so it has to be the folder's exact name in
 * the repository.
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
