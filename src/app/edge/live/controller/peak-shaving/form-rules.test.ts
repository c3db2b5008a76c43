/*
 * Changes one entry of a stored time slot per row and checks which objection the form raises, null
 * meaning none. The compiler is imported first, for its side effect, so that Angular code can be
 * loaded in a plain test.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { OwnForm } from '@shared/components/modal/own-form';
import type { Edge } from '@shared/edge/edge';
import { TIME_SLOT } from './form-rules';

// Compared as texts, 31.12.2024 would come after 09.05.2025 and 01.06.2025 before it.
test.each([
  ['endDate', '', null],
  ['endDate', '09.05.2025', null],
  ['endDate', '01.06.2025', null],
  ['endDate', '08.05.2025', 'Edge.Index.Widgets.Peakshaving.END_BEFORE_START'],
  ['endDate', '31.12.2024', 'Edge.Index.Widgets.Peakshaving.END_BEFORE_START'],
  ['endDate', '31.02.2027', 'General.inputNotValid'],
  ['endDate', 'soon', 'General.inputNotValid'],
  ['slowChargePower', 3000, null],
  ['slowChargePower', -25_000, 'General.inputNotValid'],
  ['slowChargePower', -100, null], // as it is stored
])('a time slot from 09.05.2025 with the %s %j: %s', (name, value, objection) => {
  // The stored dates are older than their check.
  const dates = { startDate: '09.05.2025', endDate: '01.05.2025' };
  const form = new OwnForm(TIME_SLOT, { peakShavingPower: 2, rechargePower: 1, ...dates, slowChargePower: 100 });
  form.change(name, value);
  // Every question for a role is answered with yes, so no objection can come from a missing right.
  expect(form.objection({ roleIsAtLeast: () => true } as unknown as Edge)).toBe(objection);
});
