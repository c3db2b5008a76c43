/*
 * Answers requests about the apps of an Edge: what the catalogue offers, which instances are
 * installed, and adding, changing or deleting one. The work on instances is done by edge.apps,
 * while the methods here shape its results for the client. Adding and updating both end in
 * announce; deleting has no instance left to return and only reports the changed configuration.
 * Each method asks for the owner role.
 */
import { OUTSIDE } from '../../outside-pages.ts';
import { definitionOf, type InstalledApp } from '../../world/apps/app-manager.ts';
import { APPS } from '../../world/apps/catalogue.ts';
import { type EdgeCall, type EdgeMethod, forRole } from '../edge-method.ts';

const APP = { appId: 'text' } as const;
const SETTINGS = { alias: 'text', properties: 'record' } as const;

/**
 * Leaves out componentIds, which announce needs but the client is not sent.
 */
function onWire({ instanceId, alias, properties }: InstalledApp): object {
  return { instanceId, alias, properties };
}

/**
 * Expects the app to be changed already. The components are touched before configChanged, so that
 * whoever is told finds them up to date.
 */
function announce(call: EdgeCall, { instance, warnings }: { instance: InstalledApp; warnings: string[] }): object {
  instance.componentIds.forEach(id => call.edge.touch(id, call.now));
  call.configChanged();
  return { instance: onWire(instance), warnings };
}

export const APP_MANAGER: Record<string, EdgeMethod> = {
  getApps: forRole('owner', {}, ({ edge }) => ({ apps: Object.keys(APPS).map(appId => edge.apps.describe(appId)) })),
  getApp: forRole('owner', APP, ({ edge }, { appId }) => ({ app: edge.apps.describe(appId) })),
  getAppDescriptor: forRole('owner', APP, ({ connection }, { appId }) => ({
    websiteUrl: definitionOf(appId).about && `${connection.origin}${OUTSIDE}apps/${appId}`,
  })),
  getAppInstances: forRole('owner', APP, ({ edge }, { appId }) => ({ instances: edge.apps.instancesOf(appId).map(onWire) })),

  getAppAssistant: forRole('owner', APP, ({ edge }, { appId }) => {
    const { name, shortName, fields } = definitionOf(appId);
    // An app without a short name is offered its full name as alias, and one without fields gets
    // an empty list.
    return { name, alias: shortName ?? name, fields: fields?.(edge) ?? [] };
  }),

  getEstimatedConfiguration: forRole('owner', { ...APP, ...SETTINGS }, ({ edge }, { appId, alias, properties }) => {
    // A whole system also touches the settings of the site itself.
    const settings = definitionOf(appId).categories.includes('INTEGRATED_SYSTEM') && { _meta: edge.componentOf('_meta') };
    // For other apps settings is false, and spreading that adds nothing.
    const records = Object.entries({ ...edge.apps.estimate(appId, alias, properties), ...settings });
    const components = records.map(([id, record]) => ({ id, ...record }));
    // Only controllers are scheduled, told by their id and kept in the order of the estimate:
    // 'ess0', 'ctrlB0', 'ctrlA0' leaves 'ctrlB0', 'ctrlA0'.
    const componentOrder = components.map(({ id }) => id).filter(id => id.startsWith('ctrl'));
    return {
      configurations: [
        { type: 'Component', configuration: { components } },
        { type: 'Scheduler', configuration: { componentOrder } },
      ],
    };
  }),

  addAppInstance: forRole('owner', { ...APP, ...SETTINGS }, (call, { appId, alias, properties }) =>
    announce(call, call.edge.apps.add(appId, alias, properties)),
  ),

  updateAppInstance: forRole('owner', { instanceId: 'text', ...SETTINGS }, (call, { instanceId, alias, properties }) =>
    announce(call, call.edge.apps.update(instanceId, alias, properties)),
  ),

  deleteAppInstance: forRole('owner', { instanceId: 'text' }, ({ edge, configChanged }, { instanceId }) => {
    edge.apps.delete(instanceId);
    configChanged();
    return {};
  }),
};
