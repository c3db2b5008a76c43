/*
 * Sorts the factories of a site, and the components made from them, into titled categories with
 * icons. One ordered table decides: the first entry that takes a factory by nature, id or pattern
 * wins, and the last entry takes whatever is left. The list of components is built on the list of
 * factories, so both show the same categories in the same order. Titles are keys in the table and
 * are translated only in the lists that are handed out.
 */
import type { Translate } from '@shared/type/translate';
import { compareIds } from '@shared/utils/compare-ids';
import type { EdgeComponent, EdgeConfig, EdgeFactory } from './edge-config';
import { NATURES } from './natures';

/**
 * In the table the title is a translation key, in the lists that are returned it is the translated
 * text.
 */
interface Category {
  readonly title: string;
  readonly icon: string;
}

/** What a factory must be to belong here: of one of these natures, one of these ids, or an id with this pattern. */
interface Members {
  readonly natures?: string[];
  readonly ids?: string[];
  /**
   * Must not carry the flag `g` or `y`: `test` would then remember its position, and the same id
   * could match once and fail the next time.
   */
  readonly pattern?: RegExp;
}

/** A factory belongs to the first category that takes it. */
const CATEGORIES: (Category & Members)[] = [
  { title: 'SETTINGS.CATEGORY.TITLE.SIMULATORS', icon: 'flask-outline', pattern: /^Simulator\./ },
  {
    title: 'SETTINGS.CATEGORY.TITLE.METER',
    icon: 'speedometer-outline',
    natures: [NATURES.SymmetricMeter, NATURES.ElectricityMeter, NATURES.EssDcCharger],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.STORAGE_SYSTEMS',
    icon: 'battery-charging-outline',
    natures: [NATURES.SymmetricEss, NATURES.Battery, NATURES.ManagedSymmetricBatteryInverter],
  },
  { title: 'SETTINGS.CATEGORY.TITLE.STORAGE_SYSTEM_CONTROL', icon: 'options-outline', pattern: /Controller\.(Asymmetric|Ess|Symmetric)/ },
  {
    title: 'SETTINGS.CATEGORY.TITLE.EV_CHARGING_STATION',
    icon: 'car-outline',
    natures: [NATURES.Evcs, NATURES.EvseChargePoint, NATURES.EvseElectricVehicle],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.EV_CHARGING_STATION_CONTROL',
    icon: 'options-outline',
    ids: ['Controller.Evcs', 'Evse.Controller.Single', 'Evse.Controller.Cluster'],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.IOs',
    icon: 'log-in-outline',
    natures: [NATURES.DigitalOutput, NATURES.DigitalInput],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.IO-CONTROL',
    icon: 'options-outline',
    ids: [
      'Controller.IO.ChannelSingleThreshold',
      'Controller.Io.FixDigitalOutput',
      'Controller.IO.HeatingElement',
      'Controller.IO.Heating.Room',
      'Controller.Io.HeatPump.SgReady',
    ],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.TEMPERATURE_SENSORS',
    icon: 'thermometer-outline',
    natures: [NATURES.Thermometer],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.EXTERNAL_INTERFACES',
    icon: 'megaphone-outline',
    ids: [
      'Controller.Api.Websocket',
      'Controller.Api.ModbusTcp',
      'Controller.Api.ModbusTcp.ReadOnly',
      'Controller.Api.ModbusTcp.ReadWrite',
      'Controller.Api.ModbusRtu.ReadOnly',
      'Controller.Api.ModbusRtu.ReadWrite',
      'Controller.Api.MQTT',
      'Controller.Api.Rest.ReadOnly',
      'Controller.Api.Rest.ReadWrite',
    ],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.CLOUD_INTERFACES',
    icon: 'cloud-outline',
    ids: ['Controller.Api.Backend', 'Controller.Clever-PV'],
    pattern: /TimeOfUseTariff/,
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.DEVICE_INTERFACES',
    icon: 'swap-horizontal-outline',
    ids: ['Bridge.Mbus', 'Bridge.Onewire', 'Bridge.Modbus.Serial', 'Bridge.Modbus.Tcp', 'Kaco.BlueplanetHybrid10.Core'],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.STANDARD_COMPONENTS',
    icon: 'resize-outline',
    ids: ['Controller.Debug.Log', 'Controller.Debug.DetailedLog'],
    natures: [NATURES.Timedata, NATURES.Predictor24Hours, NATURES.Scheduler],
  },
  {
    title: 'SETTINGS.CATEGORY.TITLE.DEDICATED_CONTROLLERS',
    icon: 'repeat-outline',
    natures: [NATURES.Controller],
  },
  { title: 'SETTINGS.CATEGORY.TITLE.OTHERS', icon: 'radio-button-off-outline', pattern: /.*/ },
];

/**
 * Returns the entry of `CATEGORIES` itself and no copy, since the entry serves as the key of a Map
 * below.
 */
function categoryOf({ id, natureIds }: EdgeFactory): Category {
  // A charging station measures its own power. That alone makes it no meter.
  const natures = natureIds.includes(NATURES.Evcs) ? natureIds.filter(nature => nature !== NATURES.ElectricityMeter) : natureIds;
  // The order of the table matters: `Controller.Ess.GridOptimizedCharge` is taken by the pattern
  // for storage control before the later entry for the nature `Controller` is tried. The pattern
  // of the last entry matches any id, so something is always found and the `!` holds.
  return CATEGORIES.find(
    category => category.natures?.some(nature => natures.includes(nature)) || category.ids?.includes(id) || category.pattern?.test(id),
  )!;
}

/**
 * The category is a new object with a translated title, so it can't be compared by identity with
 * an entry of the table.
 */
export interface FactoriesOfCategory {
  category: Category;
  factories: EdgeFactory[];
}

export interface ComponentsOfCategory {
  category: Category;
  components: EdgeComponent[];
}

/** Sorts the factories into the categories, without those that stay empty. */
export function listAvailableFactories(factories: Record<string, EdgeFactory>, translate: Translate): FactoriesOfCategory[] {
  // Starting with every category fixes the order of the result to that of the table, whatever the
  // order of the factories. It also means that `get` finds a list for each category that
  // `categoryOf` returns.
  const members = new Map<Category, EdgeFactory[]>(CATEGORIES.map(category => [category, []]));
  Object.values(factories).forEach(factory => members.get(categoryOf(factory))!.push(factory));
  return [...members]
    .filter(([, factories]) => factories.length > 0)
    .map(([{ title, icon }, factories]) => ({
      category: { title: translate.instant(title), icon },
      factories: factories.sort((a, b) => compareIds(a.id, b.id)),
    }));
}

/** Sorts the components by the category of their factory. The ids of all that are listed join `listedIds`, whose components are left out. */
export function listActiveComponents(config: EdgeConfig, listedIds: string[], translate: Translate): ComponentsOfCategory[] {
  // Components of all factories in a category are sorted together: `meter0` comes before `meter1`
  // even if their factories differ. A category whose components are all listed already drops out.
  const list = listAvailableFactories(config.factories, translate)
    .map(({ category, factories }) => ({
      category,
      components: factories
        .flatMap(({ componentIds }) => componentIds)
        .filter(id => !listedIds.includes(id))
        .sort(compareIds)
        .map(id => config.components[id]),
    }))
    .filter(({ components }) => components.length > 0);
  // Changes the caller's array, and only once the list is complete. Passing the same array to the
  // next call leaves out what this one has listed.
  listedIds.push(...list.flatMap(({ components }) => components.map(({ id }) => id)));
  return list;
}

/** Only the configuration's own record has the icon of its category, not a copy that was fetched on its own. */
export function getFactoryIcon(config: EdgeConfig, factory: EdgeFactory | null | undefined): string {
  // Null, or a factory whose id the configuration doesn't know, leads to the general icon as well.
  return factory && config.factories[factory.id] === factory ? categoryOf(factory).icon : 'stats-chart-outline';
}
