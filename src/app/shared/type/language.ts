import { computed, signal } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import german from '@assets/i18n/de.json';
import { environment } from '@environments/environment';
import { numberLocaleOf } from './number-locale';

/** A translation table: groups of texts, nested. */
export interface TranslationTable {
  [name: string]: string | TranslationTable;
}

type TableModule = { default: TranslationTable };

export class Language {
  private constructor(
    /** English name, shown as it is in the choice of languages. */
    readonly title: string,
    readonly key: string,
    /** Gives the texts. German comes with the client, every other table is loaded. */
    readonly json: () => TranslationTable | Promise<TranslationTable>,
  ) {}

  static readonly DE = new Language('German', 'de', () => german);
  static readonly EN = new Language('English', 'en', () => table(import('@assets/i18n/en.json')));
  static readonly CS = new Language('Czech', 'cs', () => table(import('@assets/i18n/cz.json')));
  static readonly NL = new Language('Dutch', 'nl', () => table(import('@assets/i18n/nl.json')));
  static readonly ES = new Language('Spanish', 'es', () => table(import('@assets/i18n/es.json')));
  static readonly FR = new Language('French', 'fr', () => table(import('@assets/i18n/fr.json')));
  static readonly JA = new Language('Japanese', 'ja', () => table(import('@assets/i18n/ja.json')));

  static readonly ALL = [this.DE, this.EN, this.CS, this.NL, this.ES, this.FR, this.JA];
  static readonly DEFAULT = this.getByKey(environment.defaultLanguage) ?? this.DE;

  private static readonly chosen = signal<Language | null>(null);
  private static readonly stored = computed(() => this.chosen() ?? this.getByKey(globalThis.localStorage?.getItem('LANGUAGE')));

  get i18nLocaleKey(): string {
    return numberLocaleOf(this.key);
  }

  static getByKey(key: string | null | undefined): Language | undefined {
    return this.ALL.find(language => language.key === key);
  }

  /** Knows the plain tags and "en-US"; every other regional form counts as unknown. */
  static getByBrowserLang(tag: string | null | undefined): Language | undefined {
    return this.getByKey(tag === 'en-US' ? 'en' : tag);
  }

  /** The language this device was last used in, else the browser's, else the default. */
  static atStart(): Language {
    return this.stored() ?? this.getByBrowserLang(navigator.language) ?? this.DEFAULT;
  }

  /** The separators of numbers follow the language stored on the device alone, never the browser's. Whatever shows one follows a change. */
  static numberLocale(): string {
    return (this.stored() ?? this.DEFAULT).i18nLocaleKey;
  }

  /** Makes it the language of this device. */
  store(): void {
    localStorage.setItem('LANGUAGE', this.key);
    Language.chosen.set(this);
  }
}

/** Where the browser keeps the names of months and days, and the forms of dates and numbers. */
export function getLocale(key: string | null | undefined): Intl.Locale {
  return new Intl.Locale((Language.getByKey(key) ?? Language.DEFAULT).key);
}

/** Also for a key in capitals. */
export function geti18nLocaleByKey(key: string): string {
  const language = Language.getByBrowserLang(key.toLowerCase());
  if (!language) {
    console.warn(`Key ${key} not part of ${Language.ALL.map(({ title, key }) => `${title}:${key}`)}`);
  }
  return (language ?? Language.DEFAULT).i18nLocaleKey;
}

interface CurrentLanguage {
  getCurrentLang(): string | null | undefined;
  readonly onLangChange: Observable<{ readonly lang: string }>;
}

/**
 * Texts that come with a feature, by language. Handed on to `setTranslation`, the result adds them to the current language; English ones
 * stand in for a language that the feature doesn't speak.
 */
export async function setAdditionalTranslationFile(
  translationFile: Readonly<Record<string, TranslationTable>>,
  translate: CurrentLanguage,
): Promise<{ lang: string; translations: TranslationTable; shouldMerge: true }> {
  const fallback = Language.DEFAULT.key;
  const lang = translate.getCurrentLang() || (await firstValueFrom(translate.onLangChange)).lang || fallback;
  if (!(fallback in translationFile)) {
    throw new Error(`Translation for fallback ${fallback} is missing`);
  }
  if (!(lang in translationFile) && environment.debugMode) {
    const languages = Object.keys(translationFile).join();
    console.warn(`No translation available for Language ${lang}. Implemented languages are: ${languages}`);
  }
  return { lang, translations: translationFile[lang] ?? translationFile['en'], shouldMerge: true };
}

async function table(module: Promise<TableModule>): Promise<TranslationTable> {
  return (await module).default;
}
