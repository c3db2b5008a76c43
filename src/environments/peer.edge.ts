// The client that an Edge serves about itself.
import { getWebsocketScheme } from './websocket-scheme';

export const backend = 'Ardenix Edge';
export const url = `${getWebsocketScheme()}${globalThis.location?.host}/websocket`;
export const production = true;
