// Checks the translation tables: nobody may ever see a key, a raw parameter or markup where there should be a text.
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ROOT } from './tools.ts';

type Table = { [name: string]: string | Table };

const LANGUAGES = ['de', 'en', 'cz', 'nl', 'es', 'fr', 'ja'];
const ALLOWED_MARKUP = /^<\/?(b|a|br|ul|li|p|hr)\b[^>]*>$/;

function flatten(table: Table, group = ''): [string, string][] {
  return Object.entries(table).flatMap(([name, entry]): [string, string][] =>
    typeof entry === 'string' ? [[group + name, entry]] : flatten(entry, `${group}${name}.`),
  );
}

const read = (file: string) => readFileSync(join(ROOT, file), 'utf8');
const tables = new Map(LANGUAGES.map(language => [language, new Map(flatten(JSON.parse(read(`src/assets/i18n/${language}.json`))))]));
const german = tables.get('de')!;
const parameters = (text: string) => [...text.matchAll(/\{\{\s*(\w+)\s*\}\}/g)].map(([, name]) => name);
const markup = (text: string) => text.match(/<\/?[a-z][^>]*>/gi) ?? [];
const faults: string[] = [];

for (const [language, table] of tables) {
  for (const [key, text] of table) {
    const original = german.get(key);
    const fault = (what: string) => faults.push(`${language}: ${key}: ${what}`);
    if (original === undefined) {
      fault('German lacks it');
      continue;
    }
    if (!text || text === key) {
      fault('is no text');
    }
    parameters(text)
      .filter(name => !parameters(original).includes(name))
      .forEach(name => fault(`nobody gives it {{ ${name} }}`));
    markup(text)
      .filter(tag => !ALLOWED_MARKUP.test(tag))
      .forEach(tag => fault(`${tag} is not allowed`));
    if (markup(text).length > 0 !== markup(original).length > 0) {
      fault('has markup in one language only');
    }
  }
}

// A key in the sources is a quoted dotted path whose first name is a group of the tables. The path of a group stands where the code adds the rest.
const isKnown = (path: string) => german.has(path) || [...german.keys()].some(key => key.startsWith(`${path}.`));
const groups = [...new Set([...german.keys()].map(key => key.split('.')[0]))].join('|');
const usedKey = new RegExp(`['"\`]((?:${groups})(?:\\.[\\w-]+)+)['"\`]`, 'g');
for (const file of globSync('src/**/*.{ts,html}', { cwd: ROOT })) {
  // The names of documents in the settings only look like keys.
  if (!file.endsWith('.test.ts') && !file.endsWith('environments/settings.ts')) {
    for (const [, key] of read(file).matchAll(usedKey)) {
      if (!isKnown(key)) {
        faults.push(`${file}: no text for ${key}`);
      }
    }
  }
}

faults.forEach(fault => console.error(fault));
process.exitCode = faults.length > 0 ? 1 : 0;
