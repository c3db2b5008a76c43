import { storageMaxima } from '@shared/edge/storage-maxima';
import { uuid } from '@shared/utils/uuid';

export interface Question {
  readonly method: string;
  readonly params: object;
}

// These addresses lead to the list of sites.
const OVERVIEW = /^\/(index|login|overview)?$/;

/**
 * What people look at first: the monitor's values, and the maxima by which its arcs are drawn, but for those of the storage. The cards ask
 * for it again, with all the rest, once they are there.
 */
export const FIRST_CHANNELS = [
  'EssSoc',
  'EssActivePower',
  'GridActivePower',
  'GridMinActivePower',
  'GridMaxActivePower',
  'GridMode',
  'ProductionActivePower',
  'ProductionDcActualPower',
  'ProductionMaxActivePower',
  'ConsumptionActivePower',
  'ConsumptionMaxActivePower',
].map(id => `_sum/${id}`);

export const FIRST_PAGE_OF_EDGES = { page: 0, limit: 20, searchParams: {} };

/** The page with which somebody who is logged in starts. Every other one comes later. */
export function pageOf(path: string): string {
  if (/^\/device\/[^/]+(\/live)?$/.test(path)) {
    return 'live';
  }
  return OVERVIEW.test(path) ? 'overview' : '';
}

/** What the page at an address asks as soon as somebody is logged in. It all goes out at once, not one answer after another. */
export function firstQuestions(path: string): Question[] {
  // An id that would have to be decoded is left to the router: it may not be readable at all.
  const edgeId = /^\/device\/([^/%]+)(\/|$)/.exec(path)?.[1];
  if (!edgeId) {
    return OVERVIEW.test(path) ? [{ method: 'getEdges', params: FIRST_PAGE_OF_EDGES }] : [];
  }
  const askEdge = (method: string, params: object): Question => ({
    method: 'edgeRpc',
    params: { edgeId, payload: { jsonrpc: '2.0', method, params, id: uuid() } },
  });
  // The site's version isn't known yet.
  const channels = [...FIRST_CHANNELS, ...storageMaxima(false), ...storageMaxima(true)];
  return [
    { method: 'getEdge', params: { edgeId } },
    { method: 'subscribeEdges', params: { edges: [edgeId] } },
    askEdge('getEdgeConfig', {}),
    ...(pageOf(path) === 'live' ? [askEdge('subscribeChannels', { count: 0, channels })] : []),
  ];
}
