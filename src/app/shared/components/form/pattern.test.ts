/*
 * Holds `toPattern` against the browser's own RegExp, then checks that costly patterns end and
 * unreadable ones throw.
 */
import { expect, test } from 'vitest';
import { toPattern } from './pattern';

const BYTE = '(25[0-5]|2[0-4][0-9]|[01]?[0-9]{1,2})';
const TEXTS = [
  '',
  'a',
  'ab',
  'abab',
  'a-b',
  'a.b',
  '12',
  '0012',
  '192.168.0.50',
  '256.1.1.1',
  '192.168.0',
  'me@example.com',
  'x\ny',
  '{2}',
  'Ab1!',
  '😀',
];

test.each([
  `^${BYTE}(\\.${BYTE}){3}$`,
  '([0-9]{1,3}\\.){3}[0-9]{1,3}',
  '[^@\\s]+@(?:[\\w-]+\\.)+[a-z]{2,}',
  '(?=.*[A-Z])(?=.*\\d)(?!.*\\s).{4,}',
  '(ab)*|a.b|\\d{2}',
  'a[\\-.]?b?',
  '(?<both>ab){2}?|\\ba\\b|a\\Bb',
  '(a|b|){2,}',
  '[\\s\\S]*?\\u{2}|[^]{0,2}',
  '\\x61{|{2|\\{2\\}',
  '',
])('%s takes what the browser would take', source => {
  const [own, native] = [toPattern(source), new RegExp(`^(?:${source})$`)];
  // `own.test` can be passed bare because it is a closure, while `native.test` needs its object as
  // `this`.
  expect(TEXTS.filter(own.test)).toEqual(TEXTS.filter(text => native.test(text)));
});

test.each(['(a+)+', '(a|a)*', '(a|aa)+', '(.*a){20}', '(a{1,30}){1,30}', '(?=(a*)*b)a*', '((((a*)*)*)*)*b'])(
  '%s comes to an end',
  source => {
    const pattern = toPattern(source);
    // No text ending in `!` fits, so false is right, and giving up after `MAX_STEPS` answers the
    // same.
    expect(pattern.test(`${'a'.repeat(5000)}!`)).toBe(false);
  },
);

// Titles show only the index, as the last source is 100,000 characters long.
test.each(['(', 'a**', '(a)\\1', '(?<=a)b', '(a{1000}){1000}', '(){1000000000}', '('.repeat(100_000)])('case %# is no pattern', source => {
  expect(() => toPattern(source)).toThrow();
});
