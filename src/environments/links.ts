/*
 * Builds the addresses of help pages, documents, app stores and app pictures from the deployment's
 * settings, and the options by which the list of sites is filtered. The settings are read once,
 * while the module loads, and the entries are finished strings from then on, except that the
 * picture of an app is put together at each call. An unset host or document runs through as an
 * empty string, which callers can test for. Some addresses still hold the placeholder {language},
 * and those made by `page` are only the part that follows `docsUrlPrefix`, so both have to be
 * completed before use.
 */
import { PRODUCTS } from './products';
import { type DocumentName, settings } from './settings';

/**
 * For what a deployment leaves out, settings.ts fills in an empty string, and an empty record for
 * `documents`. The `&&` below relies on that: '' && path gives '', while 'docs.example.com' &&
 * path gives the path, so the result is a string either way.
 */
const { docsHost, accountHost, appStoreAndroid, appStoreIos, documents } = settings;

/** A page below `docsUrlPrefix`. Without a documentation site there is none. */
const page = (path: string): string => docsHost && path;
const documentAt = (name: DocumentName): string => documents[name] ?? '';

/** Where help and documents are. The help buttons look their keys up here. What has no address isn't offered. */
export const links = {
  COMMON_STORAGE: page('ui/standardwidgets.html#_speicher'),
  COMMON_STORAGE_MODAL_BATTERY_REFERENCING: docsHost && `https://${docsHost}/{language}/index.html`,
  FORGET_PASSWORD: accountHost && `https://${accountHost}/web/reset_password?`,
  EVCS_HARDY_BARTH: page('qimo-app/includes/qimo-app/includes/QIMO_App_Ladestation_eCharge_Hardy_Barth.html'),
  EVCS_KEBA_KECONTACT: page('qimo-app/includes/QIMO_App_Ladestation_KEBA.html'),
  EVCS_OCPP_IESKEYWATTSINGLE: page('qimo-app/includes/QIMO_App_Ladestation_Ies_Keywatt.html'),
  CONTROLLER_ESS_GRID_OPTIMIZED_CHARGE: page('qimo-app/includes/QIMO_App_Netzdienliche_Beladung.html'),
  CONTROLLER_CHP_SOC: page('qimo-app/bhkw.html'),
  CONTROLLER_IO_CHANNEL_SINGLE_THRESHOLD: page('qimo-app/includes/QIMO_App_Schwellwertsteuerung.html'),
  CONTROLLER_IO_FIX_DIGITAL_OUTPUT: page('qimo-app/includes/QIMO_App_Manuelle_Relaissteuerung.html'),
  CONTROLLER_IO_HEAT_PUMP_SG_READY: page('qimo-app/includes/QIMO_App_Waermepumpe_SG-Ready.html'),
  CONTROLLER_IO_HEATING_ELEMENT: page('qimo-app/includes/QIMO_App_Heizstab.html'),
  CONTROLLER_ESS_TIME_OF_USE_TARIFF: page('qimo-app/OEM_App_TOU.html'),
  CONTROLLER_API_MODBUSTCP_READ: page('qimo-app/QIMO_App_Modbus_TCP.html#_lesezugriff'),
  CONTROLLER_API_MODBUSTCP_READWRITE: page('qimo-app/QIMO_App_Modbus_TCP.html#_schreibzugriff'),
  CONTROLLER_API_REST_READ: page('qimo-app/QIMO_App_REST_JSON.html#_lesezugriff'),
  CONTROLLER_API_REST_READWRITE: page('qimo-app/QIMO_App_REST_JSON.html#_schreibzugriff'),
  SETTINGS_ALERTING: page('ui/settings.html#_benachrichtigung'),
  SETTINGS_NETWORK_CONFIGURATION: page('ui/settings.html#_netzwerkkonfiguration'),
  EVCS_CLUSTER: page('qimo-app/includes/QIMO_App_Multi-Ladepunkt-Management.html'),

  SYSTEM: { GRAVOR_S: documentAt('SYSTEM.GRAVOR_S'), GRAVOR_L: '#' },
  WARRANTY: {
    BRANA: { EN: documentAt('WARRANTY.BRANA.EN'), DE: documentAt('WARRANTY.BRANA.DE') },
    MAXIL: { EN: documentAt('WARRANTY.MAXIL.EN'), DE: documentAt('WARRANTY.MAXIL.DE') },
  },
  GTC: { EN: documentAt('GTC.EN'), DE: documentAt('GTC.DE') },
  METER: { SOCOMEC: documentAt('METER.SOCOMEC'), KDK: documentAt('METER.KDK') },
  MANUALS: {
    SYSTEM: {
      BRANA: {
        BRANA_10: documentAt('MANUALS.SYSTEM.BRANA.BRANA_10'),
        BRANA_20_30: documentAt('MANUALS.SYSTEM.BRANA.BRANA_20_30'),
        BRANA_GEN_2: documentAt('MANUALS.SYSTEM.BRANA.BRANA_GEN_2'),
      },
      MAXIL: {
        MAXIL_30: documentAt('MANUALS.SYSTEM.MAXIL.MAXIL_30'),
        MAXIL_50: documentAt('MANUALS.SYSTEM.MAXIL.MAXIL_50'),
        MAXIL: documentAt('MANUALS.SYSTEM.MAXIL.MAXIL'),
      },
    },
    RUNDSTEUER: { BRANA: documentAt('MANUALS.RUNDSTEUER.BRANA'), BRANA_GEN_2: documentAt('MANUALS.RUNDSTEUER.BRANA_GEN_2') },
    AVU: documentAt('MANUALS.AVU'),
  },
  MOVARA: { BRANA_10: { DE: documentAt('MOVARA.BRANA_10.DE'), EN: documentAt('MOVARA.BRANA_10.EN') } },
  APP: { ANDROID: appStoreAndroid, IOS: appStoreIos },
  APP_CENTER: {
    /** The pictures exist in German and English. */
    APP_IMAGE: (language: string | null | undefined, appId: string): string =>
      docsHost && `https://${docsHost}/_/${language === 'de' ? 'de' : 'en'}/_images/tirvane/apps/${encodeURIComponent(appId)}.png`,
  },
};

/** The products to filter the list of sites by. */
export const PRODUCT_TYPES = (translate: { instant(key: string): string }) => ({
  placeholder: translate.instant('Index.TYPE'),
  category: 'producttype',
  options: Object.entries(PRODUCTS).flatMap(([value, { name }]) => (name ? { name, value } : [])),
});
