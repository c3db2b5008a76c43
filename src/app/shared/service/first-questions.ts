import { uuid } from '../utils/uuid';

export interface Question {
  readonly method: string;
  readonly params: object;
}

export const FIRST_PAGE_OF_EDGES = { page: 0, limit: 20, searchParams: {} };

/** What the page at an address asks as soon as somebody is logged in. It all goes out at once, not one answer after another. */
export function firstQuestions(path: string): Question[] {
  const edgeId = /^\/device\/([^/]+)/.exec(path)?.[1];
  if (!edgeId) {
    return /^\/(index|login|overview)?$/.test(path) ? [{ method: 'getEdges', params: FIRST_PAGE_OF_EDGES }] : [];
  }
  const id = decodeURIComponent(edgeId);
  const getEdgeConfig = { jsonrpc: '2.0', method: 'getEdgeConfig', params: {}, id: uuid() };
  return [
    { method: 'getEdge', params: { edgeId: id } },
    { method: 'subscribeEdges', params: { edges: [id] } },
    { method: 'edgeRpc', params: { edgeId: id, payload: getEdgeConfig } },
  ];
}
