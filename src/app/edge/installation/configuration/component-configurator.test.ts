/*
 * Runs the configurator on a fake clock that starts at zero, so a note such as "15 create b" gives
 * the second at which the site was asked. A site that is set up from lists of ids answers, refuses
 * or ignores requests, and the order and pauses of a run are read from its notes. Further cases
 * look at the states of the components, the names of what is replaced, the scheduler's list and
 * the function test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import type { Property } from '@shared/jsonrpc/edge';
import type { Websocket } from '@shared/connection/websocket';
import { ComponentConfigurator } from './component-configurator';
import { BaseMode, ConfigurationMode, type ConfigurationObject, ConfigurationState, FunctionState } from './configuration-object';

const { RemoveOnly, UpdateOnly } = ConfigurationMode;
const BY_APP = { baseMode: BaseMode.AppManager };

interface Params {
  componentId?: string;
  properties?: Property[];
}

/**
 * The alias follows the pattern of the site's own components, so an object counts as unchanged
 * unless a case gives it another alias.
 */
function object(componentId: string, more: Partial<ConfigurationObject> = {}): ConfigurationObject {
  return { factoryId: 'Bridge.Modbus.Tcp', componentId, alias: `My ${componentId}`, mode: ConfigurationMode.RemoveAndConfigure, ...more };
}

/** A site that answers at once and notes at which second it was asked what. */
function setUp({
  existing = [] as string[],
  scheduled = [] as unknown,
  version = '2025.2.2',
  refuses = '',
  ignores = '',
  required = [] as ComponentConfigurator['requiredControllers'],
}) {
  vi.stubGlobal('sessionStorage', { getItem: () => null });
  const sent: string[] = [];
  const params: Params[] = [];
  const websocket = {
    status: 'online',
    async sendRequest({ params: { payload } }: { params: { payload: { method: string; params: Params } } }) {
      // A creation has no component id of its own, but its first property is the id:
      // createComponentConfig for b becomes "create b". The configurator must keep the id in front
      // for this to hold.
      const request = `${payload.method.replace('ComponentConfig', '')} ${payload.params.componentId ?? payload.params.properties?.[0].value}`;
      sent.push(`${Date.now() / 1000} ${request}`);
      params.push(payload.params);
      // The request has been noted by now, so a refused one still appears among the expected
      // notes.
      if (request === refuses) {
        throw new Error('Refused');
      }
      if (request === ignores) {
        // Never settles, so only the configurator's own time limit can end the wait.
        await new Promise(() => undefined);
      }
      return { result: { payload: { result: {} } } };
    },
  };
  const edge = createEdge({ version });
  const config = createConfig({
    // Each refers to the one before it.
    ...Object.fromEntries(existing.map((id, index) => [id, ['Bridge.Modbus.Tcp', { 'modbus.id': existing[index - 1] }]])),
    ...(scheduled !== null && { scheduler0: ['', { 'controllers.ids': scheduled }] }),
  });
  const configurator = new ComponentConfigurator(edge, config, websocket as unknown as Websocket);
  configurator.requiredControllers = required;
  const run = async () => {
    // A failure becomes a note like any other. What the other branch still sends can then follow
    // it in the same list.
    const outcome = configurator.start().then(
      () => sent.push(`${Date.now() / 1000} done`),
      () => sent.push(`${Date.now() / 1000} failed`),
    );
    // The clock has to move before the outcome is awaited, since the run's pauses would otherwise
    // never end.
    await vi.runAllTimersAsync();
    await outcome;
  };
  const states = () => configurator.getConfigurationObjectsToBeConfigured().map(({ configState }) => configState);
  return { configurator, edge, websocket, sent, params, run, states };
}

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

// A deletion is followed by 5 seconds and a creation by 15. With a and c present, c goes at 0 and
// a at 5, so creating starts at 10. An object that is only updated sends nothing while clearing
// but still takes its 5 seconds there; after the update itself there is no pause, so b follows in
// the same second.
test.each([
  { objects: [object('a'), object('b')], existing: [], sent: ['0 create a', '15 create b', '30 done'] },
  {
    objects: [object('a'), object('b'), object('c')],
    existing: ['a', 'c'],
    sent: ['0 delete c', '5 delete a', '10 create a', '25 create b', '40 create c', '55 done'],
  },
  { objects: [object('a', { mode: RemoveOnly }), object('b')], existing: ['a'], sent: ['0 delete a', '5 create b', '20 done'] },
  { objects: [object('a', { mode: UpdateOnly }), object('b')], existing: ['a'], sent: ['5 update a', '5 create b', '20 done'] },
  { objects: [object('a', BY_APP), object('b', BY_APP)], existing: ['a'], sent: ['0 done'] },
  {
    objects: [object('a'), object('c')],
    leftovers: [object('b', { mode: RemoveOnly }), object('d', { mode: RemoveOnly })],
    existing: ['a', 'b', 'c', 'd'],
    sent: ['0 delete d', '5 delete c', '10 delete b', '15 delete a', '20 create a', '35 create c', '50 done'],
  },
])('deletes backwards and creates forwards, with its pauses: $sent', async ({ objects, leftovers = [], existing, sent }) => {
  const site = setUp({ existing });
  objects.forEach(object => site.configurator.add(object));
  // Comes after the others because leftovers are placed by what is already tracked. Nothing refers
  // to d, so it goes last; c refers to b, so b lands before c. Backwards this gives d, c, b, a.
  site.configurator.addLeftovers(leftovers);
  await site.run();
  expect(site.sent).toEqual(sent);
  // Leftovers count as well: they end as configured although nothing is created for them.
  expect(site.configurator.allHaveConfigurationState(ConfigurationState.Configured)).toBe(true);
});

// Unchanged, a is not named, and b doesn't count as relying on it because b is part of the run. In
// the second case b is unchanged too, but pump stays and refers to it, so both are named.
test.each([
  { objects: [object('a'), object('b', { alias: 'Grid meter' })], existing: ['a', 'b'], replaced: 'My b', reliant: '' },
  { objects: [object('a'), object('b')], existing: ['a', 'b', 'pump'], replaced: 'My b', reliant: 'My pump' },
  { objects: [object('a', BY_APP)], existing: ['a', 'pump'], replaced: '', reliant: '' },
])('of $existing it replaces "$replaced", on which "$reliant" relies', ({ objects, existing, ...names }) => {
  const { configurator } = setUp({ existing });
  objects.forEach(object => configurator.add(object));
  expect(configurator.nameReplaced()).toEqual(names);
});

// A refusal is an error, while silence leaves the component missing, as nobody knows whether it
// was created. The silent case fails at 135: asked at 15, given up 120 seconds later. A refused
// deletion leaves a as it was found.
test.each([
  { refuses: 'create b', existing: [], sent: ['0 create a', '15 create b', '15 failed'], states: ['configured', 'error', 'missing'] },
  { refuses: 'delete b', existing: ['a', 'b'], sent: ['0 delete b', '0 failed'], states: ['pre-configured', 'error', 'missing'] },
  { ignores: 'create b', existing: [], sent: ['0 create a', '15 create b', '135 failed'], states: ['configured', 'missing', 'missing'] },
])('a request that is refused or never answered ends the run there: $sent', async ({ sent, states, ...found }) => {
  const site = setUp(found);
  ['a', 'c'].forEach(id => site.configurator.add(object(id)));
  // Index 1 puts b between a and c, which is why c is never reached.
  site.configurator.add(object('b'), 1);
  await site.run();
  expect(site.sent).toEqual(sent);
  expect(site.states()).toEqual(states);
});

test('the components of a refused app are not shown as configured, while the others are still created once the leftovers have gone', async () => {
  const site = setUp({ existing: ['old'] });
  [object('a', BY_APP), object('b'), object('c')].forEach(added => site.configurator.add(added));
  site.configurator.addLeftovers([object('old', { mode: RemoveOnly })]);
  // The app starts when clearing ends at 5 and fails at 7. That fails the run, yet c is still
  // created at 20, 15 seconds after b.
  site.configurator.addInstallAppCallback(() => new Promise((_, reject) => setTimeout(reject, 2000)));
  await site.run();
  expect(site.sent).toEqual(['0 delete old', '5 create b', '7 failed', '20 create c']);
  expect(site.states()).toEqual(['error', 'configured', 'configured']);
});

test('a connection that is lost during a pause only delays the run', async () => {
  const site = setUp({});
  ['a', 'b'].forEach(id => site.configurator.add(object(id)));
  setTimeout(() => (site.websocket.status = 'connecting'), 10_000);
  // The pause after a ends at 15, and from then on the connection is checked every half second. At
  // 24.5 it is still away, so b goes out at 25.
  setTimeout(() => (site.websocket.status = 'online'), 24_900);
  await site.run();
  expect(site.sent).toEqual(['0 create a', '25 create b', '40 done']);
});

/**
 * Behaviour 0 leaves ctrlB to the app manager, and 1 enters ctrlA regardless.
 */
const BY_APP_AND_ALWAYS = [
  { componentId: 'ctrlB', behaviour: 0 },
  { componentId: 'ctrlA', behaviour: 1 },
];

// The list may be an array, a single id, JSON text or empty. Ids that stay keep their place,
// wanted ones follow without duplicates. If nothing is wanted and nothing leaves, no request is
// sent.
test.each([
  { scheduled: ['ctrlX'], required: BY_APP_AND_ALWAYS, request: 'update', ids: ['ctrlX', 'ctrlA'] },
  { scheduled: ['ctrlA'], required: BY_APP_AND_ALWAYS, version: '2021.19.0', request: 'update', ids: ['ctrlA', 'ctrlB'] },
  { scheduled: 'ctrlX', required: BY_APP_AND_ALWAYS, request: 'update', ids: ['ctrlX', 'ctrlA'] },
  { scheduled: '["ctrlX","ctrlY"]', required: BY_APP_AND_ALWAYS, request: 'update', ids: ['ctrlX', 'ctrlY', 'ctrlA'] },
  { scheduled: '', required: BY_APP_AND_ALWAYS, request: 'update', ids: ['ctrlA'] },
  { scheduled: ['ctrlX', 'ctrlOld'], leftovers: [object('ctrlOld', { mode: RemoveOnly })], request: 'update', ids: ['ctrlX'] },
  { scheduled: ['ctrlX'], present: ['ctrlX', 'ctrlY'], required: BY_APP_AND_ALWAYS, request: 'update', ids: ['ctrlX', 'ctrlY', 'ctrlA'] },
  { scheduled: null, required: [], request: 'create', ids: [] },
  { scheduled: ['ctrlX'], required: BY_APP_AND_ALWAYS.slice(0, 1), request: null, ids: undefined },
])('a scheduler with $scheduled gets $ids', async ({ request, ids, present, leftovers = [], ...found }) => {
  const site = setUp(found);
  if (present) {
    // Only the edge learns of this list; the configurator was built with the older one. That ctrlY
    // survives shows that the newer list is used.
    site.edge.config.next(createConfig({ scheduler0: ['', { 'controllers.ids': present }] }));
  }
  site.configurator.addLeftovers(leftovers);
  await site.run();
  expect(site.sent).toEqual([...(request ? [`0 ${request} scheduler0`] : []), '0 done']);
  // The ids come last in a creation, after the scheduler's own id, and are the sole property of an
  // update.
  expect(site.params[0]?.properties?.at(-1)?.value).toEqual(ids);
});

test('the function test begins after its wait and follows each state until it is stopped', async () => {
  const { configurator, edge } = setUp({ existing: ['_meta'] });
  ['_meta', 'a', 'b', 'c', 'd'].forEach(id => configurator.add(object(id)));
  configurator.add(object('e', { mode: UpdateOnly }));
  // The component _meta exists on the site, but core components are left out of this question.
  expect(configurator.anyHasConfigurationState(ConfigurationState.PreConfigured)).toBe(false);
  const results = () => configurator.getConfigurationObjectsToBeConfigured().map(({ functionState }) => functionState);
  edge.handleCurrentDataNotification({ params: { '_meta/State': 0, 'a/State': 1, 'b/State': 2, 'c/State': 3, 'e/State': 3 } });

  // Not awaited, because it completes only with new values or after a further wait, and the clock
  // is moved by hand below.
  void configurator.startFunctionTest();
  await vi.advanceTimersByTimeAsync(119_999);
  expect(configurator.allHaveFunctionState(FunctionState.Undefined)).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  // States 0 and 1 both count as ok. The site tells nothing of d, and e is only updated and so not
  // tested, even though its state is 3.
  expect(results()).toEqual(['ok', 'ok', 'warning', 'fault', 'undefined', 'undefined']);

  edge.handleCurrentDataNotification({ params: { 'c/State': 0 } });
  configurator.stopFunctionTests();
  edge.handleCurrentDataNotification({ params: { 'c/State': 3 } });
  // The fault came after the stop, so the ok from before it remains.
  expect(results()[3]).toBe('ok');
});
