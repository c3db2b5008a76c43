/*
 * Supplies tests with a site and its configuration without a connection. A test names its
 * components by factory, and createConfig adds the table of factories with their natures, from
 * which the configuration can tell what a component is. Each call builds its objects anew, so a
 * change to one configuration's components doesn't reach the next.
 */
import { Edge } from './edge';
import { EdgeConfig } from './edge-config';

/**
 * Natures stand here without their common prefix, which createConfig adds. A component whose
 * factory is missing here gets no natures from this table, so a test that depends on them needs an
 * entry first. Some entries differ on purpose: Evcs.Metered bears both the older and the newer
 * meter nature, the solar meter of Brosk only the older.
 */
const FACTORIES: Record<string, string[]> = {
  'Meter.Socomec.Threephase': ['meter.api.ElectricityMeter', 'meter.api.AsymmetricMeter'],
  'Tirvane.Brosk.PvMeter': ['meter.api.SymmetricMeter'],
  'Kostal.Piko.Charger': ['ess.dccharger.api.EssDcCharger'],
  'GoodWe.EmergencyPowerMeter': ['meter.api.ElectricityMeter'],
  'Simulator.ProductionMeter.Acting': ['meter.api.ElectricityMeter'],
  'SolarEdge.PV-Inverter': ['meter.api.ElectricityMeter', 'pvinverter.api.ManagedSymmetricPvInverter'],
  'Battery.Home': ['battery.api.Battery'],
  'Ess.Hybrid': ['ess.api.SymmetricEss', 'ess.api.AsymmetricEss', 'ess.api.HybridEss'],
  'Ess.Rack': ['ess.api.SymmetricEss', 'ess.api.AsymmetricEss'],
  'Ess.Cluster': ['ess.api.SymmetricEss', 'ess.api.MetaEss'],
  'Evcs.Keba.KeContact': ['meter.api.ElectricityMeter', 'evcs.api.Evcs'],
  'Evcs.Metered': ['meter.api.SymmetricMeter', 'meter.api.ElectricityMeter', 'evcs.api.Evcs'],
  'Evcs.Old': ['evcs.api.Evcs', 'evcs.api.DeprecatedEvcs'],
  'Evcs.Cluster.PeakShaving': ['evcs.api.Evcs', 'evcs.api.MetaEvcs'],
  'IO.KMtronic': ['io.api.DigitalOutput', 'io.api.DigitalInput'],
  'Controller.ChannelThreshold': ['controller.api.Controller'],
  'Controller.Evcs': ['controller.api.Controller'],
  'Controller.Symmetric.Balancing': ['controller.api.Controller'],
  'Scheduler.AllAlphabetically': ['scheduler.api.Scheduler'],
  'Controller.IO.ChannelSingleThreshold': ['controller.api.Controller'],
  'Controller.IO.Heating.Room': ['controller.api.Controller'],
  'Controller.Ess.GridOptimizedCharge': ['controller.api.Controller'],
  'Controller.Ess.DelayedSellToGrid': ['controller.api.Controller'],
  'Controller.Ess.EmergencyCapacityReserve': ['controller.api.Controller'],
  'Controller.Ess.Limiter14a': ['controller.api.Controller'],
  'Controller.Ess.PrepareBatteryExtension': ['controller.api.Controller'],
  'Controller.Ess.Time-Of-Use-Tariff': ['controller.api.Controller'],
  'System.Tirvane.Gravor.S': [],
  'TimeOfUseTariff.Awattar': ['timeofusetariff.api.TimeOfUseTariff'],
  'Bridge.Modbus.Tcp': [],
};

export function createEdge(record: Partial<ConstructorParameters<typeof Edge>[0]> = {}): Edge {
  // The record is spread last, so whatever a test passes replaces the default, even an explicit
  // undefined.
  return new Edge({
    id: 'edge0',
    comment: 'Farm',
    producttype: 'brana-10',
    version: '2025.2.2',
    role: 'owner',
    isOnline: true,
    lastmessage: '2025-03-01T12:00:00Z',
    sumState: 'OK',
    ...record,
  });
}

/** The configuration of a site with these components: the factory's id and the properties of each. */
export function createConfig(components: Record<string, [factoryId: string, properties?: object]>, edge = createEdge()): EdgeConfig {
  // For example, meter0 gets the alias "My meter0", and evcs.api.Evcs becomes
  // io.ardenix.edge.evcs.api.Evcs. The source says isEnabled: true for every component; a test
  // that wants one disabled passes enabled: false, which lands among the properties. All factories
  // are included, whether a component uses them or not, and their componentIds start empty.
  return new EdgeConfig(edge, {
    components: Object.fromEntries(
      Object.entries(components).map(([id, [factoryId, properties]]) => [
        id,
        { id, alias: `My ${id}`, factoryId, properties: { ...properties }, isEnabled: true },
      ]),
    ),
    factories: Object.fromEntries(
      Object.entries(FACTORIES).map(([id, natures]) => [
        id,
        { id, name: id, description: '', natureIds: natures.map(nature => `io.ardenix.edge.${nature}`), properties: [], componentIds: [] },
      ]),
    ),
  });
}
