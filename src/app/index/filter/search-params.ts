import type { EdgeFilters } from '@shared/jsonrpc/backend';
import type { Translate } from '@shared/type/translate';
import { compareArraysSafely } from '@shared/utils/array-utils';

/** One field of the filter: what it offers, and under which name its selection is sent. */
export interface EdgeFilter {
  readonly placeholder: string;
  readonly category: 'producttype' | 'sumState';
  readonly options: readonly { readonly name: string; readonly value: string }[];
  /** Sent along with every selection. */
  readonly additional?: EdgeFilters;
}

/** The Backend reads these values in exactly this mixture of letters. */
export const SUM_STATES = (translate: Translate): EdgeFilter => ({
  placeholder: translate.instant('General.SUM_STATE'),
  category: 'sumState',
  options: [
    { name: 'Ok', value: 'ok' },
    { name: translate.instant('General.info'), value: 'Info' },
    { name: translate.instant('General.warning'), value: 'Warning' },
    { name: translate.instant('General.fault'), value: 'Fault' },
  ],
  // The state of an offline site is its last one and says nothing about now.
  additional: { isOnline: true },
});

/** The search parameters with this selection; the same object when it selects what was selected before. */
export function select(searchParams: EdgeFilters, { category, additional }: EdgeFilter, selection: readonly string[]): EdgeFilters {
  if (compareArraysSafely(searchParams[category] ?? [], selection)) {
    return searchParams;
  }
  const others = Object.entries(searchParams).filter(([key]) => key !== category && !(additional && key in additional));
  return { ...Object.fromEntries(others), ...(selection.length > 0 && { [category]: selection, ...additional }) };
}
