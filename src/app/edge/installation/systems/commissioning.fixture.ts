/*
 * Sets up a storage system model for tests, with a fake websocket that records requests and
 * answers them from a table. commission fills in the answers and lets the model adjust its views
 * before handing it out. The returned helpers then drive the model and read back what it sent or
 * listed. They share one list of requests, so what they find there depends on what ran before.
 */
import '@angular/compiler';
import { vi } from 'vitest';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import type { SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Websocket } from '@shared/connection/websocket';
import { Country } from '@shared/type/country';
import type { BranaAnswers, ComponentMaxilAnswers, Maxil92Answers, SummaryTable } from '../answers';
import type { SystemId } from '../enums';
import { System } from '../system';
import type { StorageSystemIbn } from './storage-system-ibn';

const NUMBERING = ['number', 'mppt', 'pv1', 'pv2'];

/** The last name of a key, with the numbers that the text would hold. */
const translate = {
  // With { mppt: 1, pv: 1 } a key ending in MARKED_AS gives "MARKED_AS 1", since pv is not in
  // NUMBERING. Missing parameters fall away in the filter.
  instant: (key: string, params: Record<string, unknown> = {}) =>
    [key.split('.').at(-1), ...NUMBERING.map(name => params[name]), params['type']].filter(Boolean).join(' '),
};

interface Request {
  method: string;
  params: Record<string, never> & { payload?: Request };
}

export type SomeAnswers = Partial<BranaAnswers & ComponentMaxilAnswers & Maxil92Answers>;

/** A model with these answers, of a customer in Germany, and a peer that gives these results; one that is a function may refuse. */
export function commission<Ibn extends StorageSystemIbn>(
  systemId: SystemId,
  answers: SomeAnswers = {},
  results: Record<string, unknown> = {},
  stored = {},
) {
  const store = new Map<string, string>(Object.entries(stored));
  // Gives null for an unknown key, as the browser's storage does.
  vi.stubGlobal('sessionStorage', { getItem: (key: string) => store.get(key) ?? null });
  const edge = createEdge();
  const ibn = System.getSystemObjectFromSystemId(systemId, translate) as Ibn;
  const person = { customer: { country: Country.GERMANY }, location: { isEqualToCustomerData: true } };
  // The clone keeps a test's shared constants apart from answers that the model changes. Given
  // answers are assigned last, so a given location replaces the default one as a whole.
  Object.assign(ibn.answers, person, structuredClone(answers));
  ibn.removeOrAddView(edge);

  const requests: Request[] = [];
  const websocket = {
    async sendRequest(request: Request) {
      // Takes the innermost request out of up to two envelopes, so tests can look it up by its own
      // method.
      const { method, params } = request.params.payload?.params.payload ?? request.params.payload ?? request;
      requests.push({ method, params });
      // A test's results override the empty estimate, and a method without a result gets an empty
      // object.
      const given: unknown = { getEstimatedConfiguration: { configurations: [] }, ...results }[method] ?? {};
      const result = typeof given === 'function' ? given(params) : given;
      return { result: request.method === 'edgeRpc' ? { payload: { result } } : result };
    },
  } as unknown as Websocket;
  const toasts: string[] = [];

  return {
    ibn,
    edge,
    websocket,
    toasts,
    sent: (method: string) => requests.filter(request => request.method === method).map(({ params }) => params),
    configurator: () => ibn.getComponentConfigurator(edge, createConfig({}), websocket, { toast: async text => void toasts.push(text) }),
    controllers(): string[] {
      ibn.setRequiredControllers();
      return ibn.answers.requiredControllerIds.map(({ componentId }) => componentId);
    },
    summary(): string[] {
      const tables: SummaryTable[] = [];
      ibn.addSystemSpecificFields(tables);
      return tables.flatMap(({ rows }) => rows.map(({ label, value }) => `${label}: ${value}`));
    },
    async protocol(): Promise<SetupProtocol<string>> {
      await ibn.getProtocol(edge, websocket);
      // Relies on getProtocol sending the protocol in its last request.
      return requests.at(-1)!.params['protocol'];
    },
    /** What the protocol tells after the site's number, the last item that all systems have. */
    async ownItems(): Promise<string[]> {
      const items = (await this.protocol()).items.map(({ name, value }) => `${name}: ${value}`);
      // If the number's item were missing, indexOf would give -1 and the whole list would come
      // back.
      return items.slice(items.indexOf('EDGE_NUMBER: edge0') + 1);
    },
  };
}
