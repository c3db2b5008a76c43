/*
 * Pins down how an app's status, its number of instances and its cardinality decide the lists it
 * stands in, and in what order categories and apps come out. The apps are built by a small helper
 * whose defaults describe one that can be installed and isn't yet.
 */
import { expect, test } from 'vitest';
import type { App } from '@shared/jsonrpc/app-manager';
import { isInstallable, sortIntoLists } from './app-lists';

function app(appId: string, categories: string[], status = 'INSTALLABLE', instances = 0, cardinality = 'SINGLE'): App {
  return {
    appId,
    name: appId,
    categorys: categories.map(name => ({ name, readableName: name })),
    cardinality,
    status: { name: status, errorCompatibleMessages: [], errorInstallableMessages: [] },
    instanceIds: Array<string>(instances).fill('id'),
  };
}

// The third row is the one app in two lists: with MULTIPLE it has room for another instance beside
// the one it has.
test.each([
  ['INSTALLABLE', 0, 'SINGLE', ['available'], true],
  ['INSTALLABLE', 1, 'SINGLE', ['installed'], false],
  ['INSTALLABLE', 1, 'MULTIPLE', ['installed', 'available'], true],
  ['INCOMPATIBLE', 1, 'MULTIPLE', ['installed'], false],
  ['INCOMPATIBLE', 0, 'MULTIPLE', ['incompatible'], false],
  ['COMPATIBLE', 0, 'SINGLE', ['available'], false],
])('an app that is %s with %i instances, %s, stands under %j; installable: %s', (status, instances, cardinality, lists, installable) => {
  const one = app('A', ['X'], status, instances, cardinality);
  // Compares the last part of the heading's key, so 'Edge.Config.App.installed' counts as
  // 'installed'.
  expect(sortIntoLists([one], true).map(({ name }) => name.split('.').at(-1))).toEqual(lists);
  expect(isInstallable(one)).toBe(installable);
});

test('categories and apps keep the order of the site', () => {
  const apps = [app('B', ['Y', 'X', 'Y']), app('none', []), app('misfit', ['X'], 'INCOMPATIBLE'), app('A', ['X'])];
  const groups = sortIntoLists(apps, false).flatMap(list => list.appCategories);
  // B names Y twice but stands under it once, and Y comes first because B names it first. The app
  // without categories appears nowhere, and the misfit is dropped because `false` was passed
  // above.
  expect(groups.map(({ category, apps }) => [category.name, ...apps.map(({ appId }) => appId)].join(' '))).toEqual(['Y B', 'X B A']);
});
