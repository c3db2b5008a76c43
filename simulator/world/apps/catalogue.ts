import type { AppDefinition } from './app.ts';
import { SHOP } from './shop.ts';
import { STORAGE_SYSTEM_APPS } from './storage-systems.ts';

/** Every app that the simulated Edges know, by its id. A new one is a row in one of these tables. */
export const APPS: Record<string, AppDefinition> = { ...SHOP, ...STORAGE_SYSTEM_APPS };
