import { edition } from './edition.current';
import type { Edition } from './edition';
import { backend, production, url } from './peer.current';

/** One record for the whole client, fixed by the build. Only `debugMode` changes while the client runs. */
export interface Environment extends Edition {
  readonly backend: 'Ardenix Backend' | 'Ardenix Edge';
  readonly url: string;
  readonly production: boolean;
  debugMode: boolean;
}

export const environment: Environment = { ...edition, backend, url, production, debugMode: false };
