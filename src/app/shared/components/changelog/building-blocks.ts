/* What the lines of the changelog are put together from: `import * as Changelog from './building-blocks'`. */
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { Role } from '@shared/type/role';
import type { App, ArdenixComponent, Library, Product } from './catalogues';

/** Only for users with at least this role in general. */
export interface LimitedChange {
  readonly roleIsAtLeast: Role;
  readonly change: string;
}

export type Change = string | LimitedChange;

/** A release, or with a title instead of a version something that was published on its own. */
export interface ChangelogEntry {
  readonly version?: string;
  readonly title?: string;
  readonly changes: readonly Change[];
}

export const GENERAL_OPTIMIZATION = 'Optimierungen und Fehlerbehebungen';
export const EDGE = `${GENERAL_OPTIMIZATION} am ${environment.edgeShortName}.`;
export const UI = `${GENERAL_OPTIMIZATION} am Online-Monitoring. `;
export const BACKEND = `${GENERAL_OPTIMIZATION} am Backend für das Online-Monitoring.`;
export const BATTERY_PROTECTION = 'Verbesserung des Batterie Lade- und Entladeverhaltens im oberen und unteren Ladezustandsbereich';

/** Without an address, the title alone. */
export function link(title: string, url: string): string {
  return url ? `<a target="_blank" href="${url}">${title}</a>` : title;
}

export function product(...products: Product[]): string {
  return `${products.map(({ name, url }) => link(name, url)).join(', ')}. `;
}

export function app({ name, url }: App, ...names: string[]): string {
  return `${link(name, url)}${names.length > 0 ? ` (${names.join(', ')})` : ''}: `;
}

export function ardenix(version: string): string {
  const repository = settings.documents['REPOSITORY'];
  const release = repository ? `${repository}/releases/tag/${version}` : '';
  return `Update auf Ardenix Version ${version}. Mehr Details auf ${link('der Seite des Projekts', release)}`;
}

export function ardenixComponent({ name, url }: ArdenixComponent, change: string): LimitedChange {
  return { roleIsAtLeast: Role.ADMIN, change: `${link(name, url)}: ${change}` };
}

export function library(...libraries: Library[]): string {
  return `Aktualisierung externer Programmbibliotheken: ${libraries.map(({ name }) => name).join(', ')}`;
}
