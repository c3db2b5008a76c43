/*
 * Sets up ngx-translate with the tables of `Language`: the loader fetches the nested table of a
 * language, the compiler flattens it before it is stored, and a text that a language lacks is
 * taken from the default one.
 */
import { type EnvironmentProviders, Injectable, type Provider } from '@angular/core';
import {
  provideTranslateCompiler,
  provideTranslateLoader,
  provideTranslateService,
  TranslateCompiler,
  TranslateLoader,
  type Translation,
  type TranslationObject,
} from '@ngx-translate/core';
import { from, type Observable, of } from 'rxjs';
import { Language, type TranslationTable } from '@shared/type/language';

@Injectable()
class MyTranslateLoader extends TranslateLoader {
  getTranslation(key: string): Observable<TranslationObject> {
    // An unknown key gets the table of the default language instead of an error.
    const table = (Language.getByKey(key) ?? Language.DEFAULT).json();
    // A table that is already there is given out synchronously; only an imported one has to be
    // waited for.
    return table instanceof Promise ? from(table) : of(table);
  }
}

/** Puts all texts side by side under their dotted keys: the name of a group is then no text, and an empty text is a missing one. */
@Injectable()
class FlatCompiler extends TranslateCompiler {
  compile(text: string): Translation {
    return text;
  }

  compileTranslations(table: TranslationObject): TranslationObject {
    return flatten(table as TranslationTable);
  }
}

function flatten(table: TranslationTable, group = '', texts: Record<string, string> = {}): Record<string, string> {
  for (const name in table) {
    const entry = table[name];
    if (typeof entry !== 'string') {
      // Each level adds its name and a dot, and all fill the same `texts`: `{ Card: { title:
      // 'Karte' } }` becomes `{ 'Card.title': 'Karte' }`.
      flatten(entry, `${group}${name}.`, texts);
    } else if (entry) {
      texts[group + name] = entry;
    }
  }
  return texts;
}

export function provideTexts(): (Provider | EnvironmentProviders)[] {
  return [
    provideTranslateService({
      loader: provideTranslateLoader(MyTranslateLoader),
      compiler: provideTranslateCompiler(FlatCompiler),
      fallbackLangs: [Language.DEFAULT.key],
    }),
  ];
}
