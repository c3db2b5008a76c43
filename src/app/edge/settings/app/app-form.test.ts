import { expect, test } from 'vitest';
import { fieldsOf } from './app-form';

test.each([
  [[{ key: 'IP' }], ['ALIAS', 'IP']],
  [
    [{ key: 'IP' }, { key: 'GROUP', fieldGroup: [{ props: { fields: [{ key: 'ALIAS' }] } }] }],
    ['IP', 'GROUP'],
  ],
])('the form %j has the fields %j', (fields, keys) => {
  expect(fieldsOf({ name: 'App', alias: 'Mine', fields }).map(({ key }) => String(key))).toEqual(keys);
});
