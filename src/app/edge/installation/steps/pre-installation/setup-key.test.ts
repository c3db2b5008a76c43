/*
 * Pins down how typed text is grouped, and where the caret lands afterwards.
 */
import { expect, test } from 'vitest';
import { caretAfterMask, maskKey } from './setup-key';

// Only a dash at the very end survives as typed: "ab-" keeps it, "ab-c" loses it. After a full key
// it is cut off with the surplus.
test.each([
  ['', ''],
  ['-', '-'],
  ['abcd1', 'ABCD-1'],
  ['ab-', 'AB-'],
  ['ab-c', 'ABC'],
  [' abcd efgh\tijkl mnop ', 'ABCD-EFGH-IJKL-MNOP'],
  ['abcdefghijklmnopqr', 'ABCD-EFGH-IJKL-MNOP'],
  ['ABCD-EFGH-IJKL-MNOP-', 'ABCD-EFGH-IJKL-MNOP'],
])('"%s" becomes "%s"', (typed, key) => {
  expect(maskKey(typed)).toBe(key);
});

// Only the text before the caret counts: "ABCDx" becomes "ABCD-X", which is 6 long.
test.each([
  { typed: 'abcde', caret: 5, after: 6 },
  { typed: 'ABD-EFGH', caret: 2, after: 2 }, // a letter deleted
  { typed: 'ABCDx-EFG', caret: 5, after: 6 }, // a letter that belongs to the next group
])('in "$typed" the caret goes from $caret to $after', ({ typed, caret, after }) => {
  expect(caretAfterMask(typed, caret)).toBe(after);
});
