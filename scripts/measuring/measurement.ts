import type { Simulator } from '../../simulator/client.ts';
import type { Phone } from './phone.ts';

export interface Figure {
  readonly name: string;
  readonly value: number;
  readonly unit: 'ms' | 'ms/s' | 'kB' | 'MB' | '';
  /** The most that it should be. */
  readonly aim?: number;
}

/** A file in `scripts/figures` exports a list of these as its default. */
export interface Measurement {
  readonly name: string;
  /** The simulator's scenario; "demo" by itself. */
  readonly scenario?: string;
  /** Who is logged in; the administrator by itself. */
  readonly user?: string;
  /** The time from which the day goes on, for sites and browser, as an ISO text. */
  readonly at?: string;
  /** That of a phone by itself. */
  readonly viewport?: { readonly width: number; readonly height: number };
  /** One round, with fresh sites and an empty cache. Every round gives the same figures in the same order; their medians are printed. */
  take(phone: Phone, peer: Simulator['peer']): Promise<Figure[]>;
}

export function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[values.length >> 1] ?? NaN;
}
