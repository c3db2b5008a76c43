import { PeriodString } from '@shared/type/period';
import type { Translate } from '@shared/type/translate';

/** Phases have no energy of their own, and so no bars for longer periods. */
export const DAY_OR_WEEK = [PeriodString.DAY, PeriodString.WEEK];

/** "Roof - phase-accurate" */
export function phaseAccurateTitle(translate: Translate, name: string, ...more: string[]): string {
  return [name, translate.instant('Edge.History.PHASE_ACCURATE'), ...more].join('\u00a0-\u00a0');
}
