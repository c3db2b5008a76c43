export { backend, url } from './peer.edge';
/**
 * Peer and address are those of peer.edge.ts; only this flag differs.
 */
export const production = false;
