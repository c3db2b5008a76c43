/*
 * Plans sites with racks of batteries, from one home to large containers, and one site with hardly
 * any devices. `scheduled` and `storage` return groups of components that a plan spreads into its
 * own, and `business` and `container` use `storage` twice to make whole plans that differ just in
 * comment and version. Groups are spread after `BASE`, and this order matters: the scheduler made
 * here has to replace the one in `BASE`.
 */
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';

/**
 * Taken from `EdgePlan`, so it follows any change there; `Components[string]` is the type of a
 * single component.
 */
type Components = EdgePlan['components'];

/**
 * Splits `BASE` in two: the rest goes to `edge64`, the site without a scheduler, and `scheduler0`
 * lends its factory and alias to `scheduled`. `BASE` itself stays as it is.
 */
const { scheduler0, ...WITHOUT_SCHEDULER } = BASE;
/**
 * One object for several sites, as is `ROOF` below. Changing it in place for one site would change
 * it for the others.
 */
const GRID_METER = component('Meter.Socomec.Threephase', 'Netzzähler', { type: 'GRID' });
const ROOF = component('Meter.Socomec.Threephase', 'Hallendach', { type: 'PRODUCTION' });

/** The controllers, and a scheduler that runs them in this order. */
function scheduled(controllers: Components): Components {
  // `Object.keys` returns such ids in the order in which they were written, so moving a controller
  // in the argument moves it in `controllers.ids` too. Listing the ids by hand would let the two
  // drift apart. Factory and alias are taken over from the scheduler in `BASE`; its other
  // properties are not copied.
  return { ...controllers, scheduler0: component(scheduler0.factoryId, scheduler0.alias, { 'controllers.ids': Object.keys(controllers) }) };
}

/** A storage system with its battery and its inverter. */
function storage(number: number, battery: Components[string]): Components {
  // Ids count from 0, aliases from 1: number 0 gives `battery0`, `batteryInverter0` and `ess0`,
  // with the alias `Speicher 1`. Both ids are built once and serve as key and as reference, so the
  // storage cannot point to a battery of another name.
  const [batteryId, inverterId] = [`battery${number}`, `batteryInverter${number}`];
  return {
    [batteryId]: battery,
    [inverterId]: component('Battery-Inverter.Kaco.BlueplanetGridsave', `Wechselrichter ${number + 1}`),
    [`ess${number}`]: component('Ess.Generic.ManagedSymmetric', `Speicher ${number + 1}`, {
      'battery.id': batteryId,
      'batteryInverter.id': inverterId,
    }),
  };
}

/**
 * The sole plan here that calls `scheduled`, so its scheduler lists eight controllers, from
 * `ctrlFixActivePower0` to `ctrlBalancing0`. The weak cell has to lie inside the rack: tower 1 and
 * module 3 fit into two towers of five modules.
 */
const HOME: EdgePlan = {
  habit: 'family',
  mean: 520,
  record: record('Familie Zeller', 'brana', { firstSetupProtocol: '2023-05-08' }),
  components: {
    ...BASE,
    meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID', goodWeMeterCategory: 'SMART_METER' }),
    meter2: component('Meter.Socomec.Threephase', 'Notstromverbraucher', { type: 'CONSUMPTION_METERED' }),
    charger0: component('GoodWe.Charger-PV1', 'Süddach'),
    charger1: component('GoodWe.Charger-PV2', 'Westdach'),
    battery0: component('Battery.Tirvane.Brana', 'Batterie'),
    batteryInverter0: component('GoodWe.BatteryInverter', 'Batterie-Wechselrichter'),
    ess0: component('Ess.Generic.ManagedSymmetric', 'Speichersystem'),
    evcs0: component('Evcs.Keba.KeContact', 'Carport'),
    io0: component('IO.KMtronic', 'Relaisboard'),
    ...scheduled({
      ctrlFixActivePower0: component('Controller.Ess.FixActivePower', 'Feste Leistung'),
      ctrlEmergencyCapacityReserve0: component('Controller.Ess.EmergencyCapacityReserve', 'Notstromreserve'),
      ctrlEvcs0: component('Controller.Evcs', 'Laderegelung'),
      ctrlGridOptimizedCharge0: component('Controller.Ess.GridOptimizedCharge', 'Netzdienliche Beladung'),
      ctrlEssSurplusFeedToGrid0: component('Controller.Ess.Hybrid.Surplus-Feed-To-Grid', 'Überschusseinspeisung'),
      ctrlIoFixDigitalOutput0: component('Controller.Io.FixDigitalOutput', 'Poolpumpe'),
      ctrlEssTimeOfUseTariff0: component('Controller.Ess.Time-Of-Use-Tariff', 'Dynamischer Stromtarif', { mode: 'OFF' }),
      ctrlBalancing0: component('Controller.Symmetric.Balancing', 'Eigenverbrauchsoptimierung'),
    }),
  },
  sizes: {
    charger0: { power: 6_200 },
    charger1: { power: 3_800, direction: 80 },
    meter2: { power: 900 },
    ess0: { power: 9_200, capacity: 22_000 },
  },
  rack: { towers: 2, modules: 5, weakCell: { tower: 1, module: 3, cell: 8 } },
};

/**
 * Two storages with batteries of different factories, and a third battery that is disabled and
 * belongs to no storage. Code that pairs batteries with storages must cope with `battery2` having
 * no partner.
 */
function business(comment: string, version: string): EdgePlan {
  // Each storage from `storage` needs its own entry in `sizes` under the id made there: numbers 0
  // and 1 mean `ess0` and `ess1`.
  return {
    habit: 'workshop',
    mean: 14_000,
    record: record(comment, 'Maxil 50-Serie', { version }),
    components: {
      ...BASE,
      meter0: GRID_METER,
      meter1: ROOF,
      ...storage(0, component('Bms.Soltaro.SingleRack.VersionB', 'Rack Halle')),
      ...storage(1, component('Bms.Soltaro.SingleRack.VersionC', 'Rack Lager', { ReduceTasks: true })),
      battery2: component('Battery.Tirvane.Maxil', 'battery2', { enabled: false }),
    },
    sizes: { meter1: { power: 70_000 }, ess0: { power: 50_000, capacity: 70_000 }, ess1: { power: 50_000, capacity: 70_000 } },
    rack: { towers: 1, modules: 15 },
  };
}

/**
 * Built like `business`, but both batteries come from one factory, and a `system0` takes the place
 * of the disabled battery. The two storages add up to a power of 184_000 and a capacity of
 * 640_000.
 */
function container(comment: string, version: string): EdgePlan {
  return {
    habit: 'workshop',
    mean: 60_000,
    record: record(comment, 'Gravor L', { version }),
    components: {
      ...BASE,
      meter0: GRID_METER,
      meter1: ROOF,
      ...storage(0, component('Battery.EnfasBms', 'Strang 1')),
      ...storage(1, component('Battery.EnfasBms', 'Strang 2')),
      system0: component('System.Tirvane.Gravor.L', 'Gravor L'),
    },
    sizes: { meter1: { power: 300_000 }, ess0: { power: 92_000, capacity: 320_000 }, ess1: { power: 92_000, capacity: 320_000 } },
    rack: { towers: 1, modules: 14 },
  };
}

/** Sites for the service: batteries that tell of every cell, and one site on which most is missing. */
export const SERVICE_SITES: Record<string, EdgePlan> = {
  edge60: HOME,
  edge61: business('Druckerei Letter', '2025.4.1'),
  edge62: container('Kieswerk Grube', '2025.2.2'),
  edge63: container('Kühlhaus Frost', '2025.2.1'),
  edge64: {
    habit: 'family',
    mean: 400,
    record: record('Rohbau Lücke', 'brana'),
    components: { ...WITHOUT_SCHEDULER, meter0: GRID_METER, ess0: component('Ess.Generic.ManagedSymmetric', 'Speichersystem') },
  },
  edge65: business('Gießerei Altguss', '2023.11.1'),
};
