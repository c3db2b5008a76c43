/*
 * Runs the app manager calls against a websocket that answers at once and keeps a list of the
 * requests. Each case starts from the instances that the site already has and compares results,
 * and mostly also the list, in which the lookup must come before any change.
 */
import { expect, test } from 'vitest';
import { createEdge } from '@shared/edge/site.fixture';
import type { Websocket } from '@shared/connection/websocket';
import { AppCenterUtil } from './app-center-util';

const APP_ID = 'App.Storage';
const instance = (instanceId: string) => ({ instanceId, alias: 'old', properties: {} });

/** A site with these instances of the app, which notes what it is asked for. */
function createSite(...ids: string[]) {
  const sent: string[] = [];
  const websocket = {
    async sendRequest({ params }: { params: { payload: { params: { payload: { method: string; params: { instanceId?: string } } } } } }) {
      const { method, params: asked } = params.payload.params.payload;
      // An addition has no instance id yet, so the filter leaves just the method's name, without a
      // trailing space.
      sent.push([method, asked.instanceId].filter(Boolean).join(' '));
      // A change is answered with its own parameters, so the alias and properties in the result
      // are those that reached the site. The id 'new' shows up only where the request named none.
      const result =
        method === 'getAppInstances' ? { instances: ids.map(instance) } : { instance: { ...asked, instanceId: asked.instanceId ?? 'new' } };
      return { result: { payload: { result } } };
    },
  } as unknown as Websocket;
  return { site: [createEdge(), websocket] as const, sent };
}

// With a and b present, only a is updated. The second is neither changed nor removed.
test.each([
  { present: [], sent: ['getAppInstances', 'addAppInstance'], instanceId: 'new' },
  { present: ['a', 'b'], sent: ['getAppInstances', 'updateAppInstance a'], instanceId: 'a' },
])('the app of a site with the instances $present', async ({ present, sent, instanceId }) => {
  const { site, sent: requests } = createSite(...present);
  const settings = { alias: 'storage', properties: { power: 10 } };
  expect(await AppCenterUtil.createOrUpdateApp(...site, APP_ID, settings.alias, settings.properties)).toMatchObject({
    instanceId,
    ...settings,
  });
  expect(requests).toEqual(sent);
});

test.each([
  { present: [], sent: ['getAppInstances'] },
  { present: ['a', 'b'], sent: ['getAppInstances', 'deleteAppInstance a', 'deleteAppInstance b'] },
])('removing an app with the instances $present', async ({ present, sent }) => {
  const { site, sent: requests } = createSite(...present);
  // One answer for each deletion, and an empty list where there was nothing to delete.
  expect(await AppCenterUtil.removeInstancesOfApp(...site, APP_ID)).toHaveLength(present.length);
  expect(requests).toEqual(sent);
});

test('one instance among several', async () => {
  const { site } = createSite('a', 'b');
  expect(await AppCenterUtil.getAppInstance(...site, APP_ID, 'b')).toEqual(instance('b'));
  await expect(AppCenterUtil.getAppInstance(...site, APP_ID, 'c')).rejects.toThrow('Instance not found!');
});
