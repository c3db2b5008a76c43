/*
 * Checks how tags and keys lead to a language, where Czech takes its month names and number signs
 * from, and which texts a feature hands on. The expectations need German as the default language
 * of the environment.
 */
import { expect, test, vi } from 'vitest';
import { EMPTY, of } from 'rxjs';
import { geti18nLocaleByKey, getLocale, Language, setAdditionalTranslationFile } from './language';

// The key of Czech is `cs`; `cz` occurs only in the name of its file and finds nothing.
test.each([
  ['de-AT', undefined],
  ['en-US', 'en'],
  ['cs', 'cs'],
  ['cz', undefined],
])('a browser in "%s" is greeted in %s', (tag, key) => {
  expect(Language.getByBrowserLang(tag)?.key).toBe(key);
});

test('months have their names in the language, numbers the signs of their own', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const january = (key: string) => new Date(0).toLocaleDateString(getLocale(key), { month: 'long' });
  expect([january('cs'), january('cz')]).toEqual(['leden', 'Januar']);
  // `EN` is lowered before the search, and Czech borrows the German signs. Both are known keys, so
  // neither warns.
  expect([geti18nLocaleByKey('EN'), geti18nLocaleByKey('cs')]).toEqual(['en', 'de']);
  expect(warn).not.toHaveBeenCalled();
  expect(geti18nLocaleByKey('Cz')).toBe('de');
  expect(warn.mock.lastCall![0]).toMatch(/^Key Cz not part of German:de,English:en,.*,Japanese:ja$/);
});

const de = { Card: { title: 'Karte' } };
const en = { Card: { title: 'Card' } };

test.each([
  { file: { de, en }, current: 'de', lang: 'de', translations: de },
  { file: { de, en }, current: 'fr', lang: 'fr', translations: en },
  { file: { de, en }, current: undefined, lang: 'ja', translations: en }, // the first language to come
])('a feature speaks $translations.Card.title in $lang', async ({ file, current, lang, translations }) => {
  // With a current language, `onLangChange` ends without a value, on which `firstValueFrom` would
  // reject: those cases pass only if nothing waits for a change.
  const translate = { getCurrentLang: () => current, onLangChange: current ? EMPTY : of({ lang: 'ja' }) };
  expect(await setAdditionalTranslationFile(file, translate)).toEqual({ lang, translations, shouldMerge: true });
});

test('a feature without German texts is a mistake, whatever the language', async () => {
  const translate = { getCurrentLang: () => 'en', onLangChange: EMPTY };
  // English texts don't help even a user of English: the default language is looked for before any
  // text is picked.
  await expect(setAdditionalTranslationFile({ en }, translate)).rejects.toThrow('Translation for fallback de is missing');
});
