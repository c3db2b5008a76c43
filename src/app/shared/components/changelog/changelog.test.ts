/*
 * Checks what text the building blocks make of names and addresses, and that the changelog,
 * `UI_VERSION` and `package.json` name the same version.
 */
import { expect, test } from 'vitest';
import { Role } from '@shared/type/role';
import * as Changelog from './building-blocks';
import { changelogs } from './changelogs';
import { UI_VERSION } from './ui-version';

const KEBA = { name: 'App', url: 'https://example.com/app' };
/**
 * Without an address the bare name is expected, with no anchor around it.
 */
const PLAIN = { name: 'Old one', url: '' };
const LINK = '<a target="_blank" href="https://example.com/app">App</a>';

test.each([
  [Changelog.app(KEBA), `${LINK}: `],
  [Changelog.app(KEBA, 'A', 'B'), `${LINK} (A, B): `],
  [Changelog.product(KEBA, PLAIN), `${LINK}, Old one. `],
  [Changelog.library(KEBA, PLAIN), 'Aktualisierung externer Programmbibliotheken: App, Old one'],
  [Changelog.ardenixComponent(KEBA, 'faster'), { roleIsAtLeast: Role.ADMIN, change: `${LINK}: faster` }],
])('a line reads %j', (line, text) => {
  expect(line).toEqual(text);
});

test('the newest release is the one that runs here', async () => {
  const { version } = (await import('../../../../../package.json')).default;
  // `find` passes over entries that have only a title, so one of those may stand first.
  expect([changelogs.find(entry => entry.version)?.version, UI_VERSION]).toEqual([version, version]);
});
