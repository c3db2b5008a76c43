import '@angular/compiler';
import { expect, test } from 'vitest';
import { OwnForm } from '@shared/components/modal/own-form';
import type { Edge } from '@shared/edge/edge';
import { TIME_SLOT } from './form-rules';

test.each([
  ['', null],
  ['09.05.2025', null],
  ['01.06.2025', null],
  ['08.05.2025', 'Edge.Index.Widgets.Peakshaving.END_BEFORE_START'],
  ['31.12.2024', 'Edge.Index.Widgets.Peakshaving.END_BEFORE_START'],
  ['soon', 'General.inputNotValid'],
])('a time slot from 09.05.2025 to %j: %s', (endDate, objection) => {
  const form = new OwnForm(TIME_SLOT, { peakShavingPower: 2, rechargePower: 1, startDate: '09.05.2025' });
  form.change('endDate', endDate);
  expect(form.objection({ roleIsAtLeast: () => true } as unknown as Edge)).toBe(objection);
});
