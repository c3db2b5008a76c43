// The peer to develop against: a Backend behind the page's own host. The build puts another peer's file in this one's place.
import { getWebsocketScheme } from './websocket-scheme';

export const backend = 'Ardenix Backend' as 'Ardenix Backend' | 'Ardenix Edge';
export const url = `${getWebsocketScheme()}${globalThis.location?.host}/ardenix-backend-ui2`;
export const production: boolean = false;
