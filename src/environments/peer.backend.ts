/*
 * Names the Backend as a production client's peer and fixes its WebSocket address on loading.
 */
import { settings } from './settings';
import { getWebsocketScheme } from './websocket-scheme';

export const backend = 'Ardenix Backend';
export const url = `${settings.backendHost ? `wss://${settings.backendHost}` : getWebsocketScheme() + globalThis.location?.host}/ardenix-backend-ui2`;
export const production = true;
