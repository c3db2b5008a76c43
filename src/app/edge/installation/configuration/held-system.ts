import type { EdgeComponent } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import { isSecretName } from '@shared/connection/redact';
import type { AppProperties } from '@shared/jsonrpc/app-manager';
import type { SystemApp } from './app-center-util';
import { BaseMode, ConfigurationMode, type ConfigurationObject, SCHEDULER } from './configuration-object';

/** What a site holds of storage systems, whoever has brought it there. */
export interface HeldSystem {
  readonly components: Readonly<Record<string, Pick<EdgeComponent, 'factoryId' | 'properties'>>>;
  readonly apps: readonly Pick<SystemApp, 'appId' | 'properties'>[];
}

/** What a configuration writes: an app with its settings, or the components themselves. */
export type SiteSettings = SystemApp | readonly ConfigurationObject[];

/** Whether that system is there and at work, and nothing that the answers have done away with. */
export function holdsSystem(held: HeldSystem, wanted: SiteSettings, possible: readonly ConfigurationObject[]): boolean {
  return 'appId' in wanted ? holdsApp(held.apps, wanted) : holdsComponents(held, wanted, possible);
}

/** What the protocol tells of components: whether a limit or a reserve is on, and its figure then. */
const FIGURES = { sellToGridLimitEnabled: 'maximumSellToGridPower', isReserveSocEnabled: 'reserveSoc' };

/**
 * Whether the site holds these components' figures as the protocol tells them. One that is gone or switched off limits nothing and holds
 * nothing back. Their other settings, such as a mode, are the owner's to change.
 */
export function holdsFigures({ components }: HeldSystem, wanted: readonly ConfigurationObject[]): boolean {
  return wanted.every(({ componentId, properties = [] }) => {
    const component = components[componentId];
    const held = component && isSwitchedOn(component) ? component.properties : {};
    const named = Object.fromEntries(properties.map(({ name, value }) => [name, value]));
    const isHeld = (name: string) => isSame(name, held[name], named[name]);
    return Object.entries(FIGURES).every(
      ([isOn, figure]) => !(isOn in named) || (isHeld(isOn) && (!textOf(named[isOn]) || isHeld(figure))),
    );
  });
}

const isSwitchedOn = ({ properties }: Pick<EdgeComponent, 'properties'>) => String(properties['enabled']) !== 'false';

function holdsApp(apps: HeldSystem['apps'], { appId, properties }: SystemApp): boolean {
  const own = apps.find(app => app.appId === appId);
  return own !== undefined && apps.every(app => app.appId === appId) && differingSettings(own.properties, properties).length === 0;
}

function holdsComponents(held: HeldSystem, wanted: readonly ConfigurationObject[], possible: readonly ConfigurationObject[]): boolean {
  const scheduled = listIn(held.components[SCHEDULER.id], SCHEDULER.property);
  const isAtWork = ({ componentId, factoryId }: ConfigurationObject) => {
    const component = held.components[componentId];
    const isRun = !factoryId.startsWith('Controller.') || scheduled.includes(componentId);
    return component?.factoryId === factoryId && isSwitchedOn(component) && isRun;
  };
  return held.apps.length === 0 && wanted.every(isAtWork) && findLeftovers(held, wanted, possible).every(servesOthers);
}

/** An app's settings are replaced as a whole: what is left out is off. */
export function differingSettings(held: AppProperties, named: AppProperties): string[] {
  const isOn = (name: string) => !(name in named) && textOf(held[name]) === 'true';
  return [...Object.keys(named).filter(name => !isSame(name, held[name], named[name])), ...Object.keys(held).filter(isOn)];
}

/** Some sites keep a number as text or with decimals, and leave out what is off. None tells its passwords. */
const isSame = (name: string, held: unknown, named: unknown) =>
  isSecretName(name) || textOf(held) === textOf(named) || (textOf(held) !== '' && Number(held) === named);
const textOf = (value: unknown) => (String(value) === 'false' ? '' : String(value ?? '').trim());

/**
 * The components of an earlier storage system, or of earlier answers, that stand in the way of these. `possible` are all that could ever
 * have been written for one. An app takes its own components with it, and what others on the site need stays. So does a relay board or a
 * bridge that served none of them: it may be the customer's, unless this commissioning has `written` it.
 */
export function findLeftovers(
  { components, apps }: HeldSystem,
  wanted: readonly ConfigurationObject[],
  possible: readonly ConfigurationObject[],
  written: readonly string[] = [],
): ConfigurationObject[] {
  const ids = apps.length > 0 ? [] : Object.keys(components).filter(id => id !== SCHEDULER.id);
  const isWanted = (id: string) =>
    wanted.some(
      ({ componentId, factoryId, baseMode }) =>
        componentId === id && (baseMode !== BaseMode.AppManager || factoryId === components[id].factoryId),
    );
  let leftovers = ids
    .filter(id => !isWanted(id))
    .flatMap(id => possible.find(({ componentId, factoryId }) => componentId === id && factoryId === components[id].factoryId) ?? []);
  for (let count = Infinity; leftovers.length < count;) {
    count = leftovers.length;
    const isStaying = (id: string) => !isWanted(id) && leftovers.every(({ componentId }) => componentId !== id);
    leftovers = leftovers.filter(object => {
      const served = ids.filter(id => id !== object.componentId && refersTo(components[id], object.componentId));
      return !served.some(isStaying) && (served.length > 0 || !servesOthers(object) || written.includes(object.componentId));
    });
  }
  return leftovers.map(object => ({ ...object, mode: ConfigurationMode.RemoveOnly }));
}

/** Alone it does nothing. */
const servesOthers = ({ factoryId }: ConfigurationObject) => /^(Bridge|IO)\./.test(factoryId);

/** By its id, by one of its channels, or within a filter. */
export function refersTo({ properties }: Pick<EdgeComponent, 'properties'>, componentId: string): boolean {
  return new RegExp(`\\b${componentId}\\b`).test(JSON.stringify(properties));
}
