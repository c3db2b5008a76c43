/*
 * Builds small trees below the live page and checks how pages are looked up, replaced and kept
 * apart between sites.
 */
import { expect, test } from 'vitest';
import { baseNavigationTree, NavigationTree } from './navigation-tree';

/**
 * Each call starts from a copy of the base tree. Adding a page gives the copy a new list of
 * children, so the shared base stays empty.
 */
function site(...pages: [id: string, label: string][]): NavigationTree {
  const root = NavigationTree.of(baseNavigationTree);
  pages.forEach(([id, label]) =>
    root.setChild('live', new NavigationTree(id, `evse/${id}`, { name: 'ax-evcs' }, label, 'label', [], root)),
  );
  return root;
}

// The page evcs10 comes first on purpose: a search by mere beginnings or parts of an address could
// confuse it with evcs1.
test('a page is found by its whole address', () => {
  const tree = site(['evcs10', 'Carport'], ['evcs1', 'Garage']);
  expect(tree.find('live/evse/evcs1')?.label).toBe('Garage');
  expect(tree.find('live')?.children.map(({ label }) => label)).toEqual(['Carport', 'Garage']);
  expect(tree.find('settings/component.update/evcs1')).toBeUndefined();
});

test('a page that comes again takes its former place, and the next site starts without it', () => {
  expect(site(['evcs0', 'Carport'], ['evcs1', 'Garage'], ['evcs0', 'Hof']).children.map(({ label }) => label)).toEqual(['Hof', 'Garage']);
  expect(site().children).toEqual([]);
});
