import { settings } from './settings';

export const backend = 'Ardenix Backend';
export const url = `wss://${settings.backendHost || globalThis.location?.host}/ardenix-backend-ui2`;
export const production = true;
