/*
 * Checks what select() adds for a selection, what it takes away again, and when it gives back the
 * very same object.
 */
import { expect, test } from 'vitest';
import { select, SUM_STATES } from './search-params';

/**
 * Each key serves as its own translation, so no translation service is needed.
 */
const SUM_STATE = SUM_STATES({ instant: key => key });
const PRODUCT_TYPE = { placeholder: 'Type', category: 'producttype', options: [] } as const;

test('a selection is sent under its category, a state together with "online", and nothing of it stays behind', () => {
  const byType = select({}, PRODUCT_TYPE, ['brana', 'maxil-92']);
  expect(byType).toEqual({ producttype: ['brana', 'maxil-92'] });
  const byBoth = select(byType, SUM_STATE, ['Warning', 'Fault']);
  expect(byBoth).toEqual({ producttype: ['brana', 'maxil-92'], sumState: ['Warning', 'Fault'], isOnline: true });
  // Clearing the states has to remove isOnline too, or the list would stay limited to online
  // sites.
  expect(select(byBoth, SUM_STATE, [])).toEqual(byType);
});

test.each([
  { selected: [], again: [] },
  { selected: ['Warning', 'Fault'], again: ['Fault', 'Warning'] },
])('selecting $again after $selected asks for nothing new', ({ selected, again }) => {
  const searchParams = select({}, SUM_STATE, selected);
  // Identity matters here, not equality, because the filter component emits whenever it gets
  // another object.
  expect(select(searchParams, SUM_STATE, again)).toBe(searchParams);
});
