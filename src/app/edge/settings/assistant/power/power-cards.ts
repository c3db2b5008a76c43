/*
 * Finds the controllers that the scheduler runs and describes a card for each storage system they
 * act on. `CONTROLLERS` decides which are evaluated: a factory listed there gets its readings
 * shown, others go to the ignored card, charging stations excepted. Rows of storage systems,
 * batteries and controllers pass through `block`, which makes full channel addresses from a
 * component and its data points.
 */
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import { NATURES } from '@shared/edge/natures';
import * as Converter from '@shared/format/converter';
import { formatSafely } from '@shared/format/formatter';
import { CONVERT_MANUAL_ON_OFF } from '@shared/format/value-texts';
import type { ValueToText } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';
import { sanitize } from '@shared/utils/array-utils';
import { type Card, card, type Group, line, RAW } from '../readings';
import { BATTERY_ROWS, ESS_ROWS, type Groups } from './storage-rows';

type DataPoint = readonly [title: string, channelId: string, converter: ValueToText];

/**
 * Makes a converter for one unit, without decimals: 12.4 with "A" reads "12 A".
 */
const unit =
  (name: string): ValueToText =>
  value =>
    Converter.IF_NUMBER(value, number => `${formatSafely(number, '1.0-0')} ${name}`);
/**
 * Accepts numbers, texts and booleans alike, since `Number` makes 1 of 1, "1" and true.
 */
const ENABLED: ValueToText = value => (value == null ? '-' : Number(value) === 1 ? 'Enabled' : 'DISABLED');

/** What is shown of a controller besides whether it is enabled, by its factory. */
const CONTROLLERS: Record<string, ((translate: Translate) => DataPoint[]) | undefined> = {
  'Controller.Ess.FixActivePower': translate => [
    ['Mode', '_PropertyMode', CONVERT_MANUAL_ON_OFF(translate)],
    ['Set-Point', '_PropertyPower', unit('W')],
  ],
  'Controller.Ess.EmergencyCapacityReserve': () => [
    ['Mode', '_PropertyIsReserveSocEnabled', ENABLED],
    ['Set-Point', 'DebugSetActivePowerLessOrEquals', unit('W')],
  ],
  'Controller.Ess.Time-Of-Use-Tariff': () => [['StateMachine', 'StateMachine', RAW]],
  'Controller.Ess.GridOptimizedCharge': () => [['Charge Limit', 'SellToGridLimitMinimumChargeLimit', unit('W')]],
  'Controller.Symmetric.Balancing': () => [],
  'Controller.Ess.Hybrid.Surplus-Feed-To-Grid': () => [],
};

/** In the order in which the scheduler runs them. */
function scheduledControllers(config: EdgeConfig): EdgeComponent[] {
  const scheduler = config.getComponentsByFactory('Scheduler.AllAlphabetically').at(0);
  return sanitize(listIn(scheduler, 'controllers.ids').map(id => config.getComponent(id)));
}

/** Those of which nothing is known here. The controllers of charging stations don't act on a storage. */
export function ignoredControllers(config: EdgeConfig): EdgeComponent[] {
  // A factory whose function gives no data points is still known: such a controller is shown with
  // its enabled state alone.
  return scheduledControllers(config).filter(({ factoryId }) => !CONTROLLERS[factoryId] && factoryId !== 'Controller.Evcs');
}

export function ignoredCard(config: EdgeConfig): Card {
  const rows = ignoredControllers(config).map(({ id, alias }) => ({ name: alias, figures: [{ channels: [], text: () => id }] }));
  return card('Not-implemented Controllers', rows);
}

/** A card for each storage system. Whatever the configuration names but doesn't hold is left out. */
export function storageCards(config: EdgeConfig, translate: Translate): Card[] {
  const named = (component: EdgeComponent, property: string) => config.getComponent(String(component.properties[property]));
  const controllers = scheduledControllers(config).filter(({ factoryId }) => CONTROLLERS[factoryId]);
  // Storage systems that only a controller names come after those found by nature. The set goes by
  // identity, as does the comparison with `ess` below, so both ways must give the same object for
  // a component, or it would get two cards.
  const storages = new Set([
    ...config.getComponentsImplementingNature(NATURES.SymmetricEss),
    ...sanitize(controllers.map(controller => named(controller, 'ess.id'))),
  ]);
  // The inverter has no readings, yet gets `[[]]`: one group without rows, which still carries its
  // heading. A plain `[]` would leave it out altogether.
  return [...storages].map(ess => ({
    title: ess.alias,
    groups: [
      ...block(ess, withUnits(ESS_ROWS)),
      ...(ess.factoryId === 'Ess.Generic.ManagedSymmetric'
        ? [...block(named(ess, 'battery.id'), withUnits(BATTERY_ROWS)), ...block(named(ess, 'batteryInverter.id'), [[]])]
        : []),
      ...controllers
        .filter(controller => named(controller, 'ess.id') === ess)
        .flatMap(controller =>
          block(controller, [[['Enabled', '_PropertyEnabled', ENABLED], ...CONTROLLERS[controller.factoryId]!(translate)]]),
        ),
    ],
  }));
}

function withUnits(groups: Groups): DataPoint[][] {
  return groups.map(rows => rows.map(([title, channelId, name]) => [title, channelId, unit(name)]));
}

function block(component: EdgeComponent | undefined, groups: DataPoint[][]): Group[] {
  if (!component) {
    return [];
  }
  // Only the first group bears the heading, so the three groups of a battery read as one block.
  return groups.map((points, index) => ({
    heading: index === 0 ? component : undefined,
    rows: points.map(([title, channelId, converter]) => {
      // For ess0 and ActivePower this is "ess0/ActivePower". It serves for the lookup and is also
      // shown behind the title.
      const address = `${component.id}/${channelId}`;
      return { ...line(`> ${title}`, address, converter), note: `(${address})` };
    }),
  }));
}
