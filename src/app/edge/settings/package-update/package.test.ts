import { expect, test } from 'vitest';
import { readVersions } from './package';

test.each([
  [['qimo current:2021.9.1', 'qimo latest:2021.10.0', '2'], [], '2021.9.1', true],
  [['qimo current:2021.10.0', 'qimo latest:2021.10.0', '2'], [], '2021.10.0', false],
  [['qimo current:2021.11.0-SNAPSHOT', 'qimo latest:2021.10.0', '2'], [], '2021.11.0-SNAPSHOT', false],
  [['qimo latest:2021.1.0', '2'], ['dpkg-query: no packages found matching qimo'], '2021.1.0-veraltet', true],
  [['qimo latest:2021.1.0', '2'], ['sh: 0: getcwd: cannot access parent directories'], '2021.1.0', false],
])('%j %j: %s is installed, update: %s', (stdout, stderr, currentVersion, isUpdateAvailable) => {
  expect(readVersions({ stdout, stderr }, '2021.1.0')).toMatchObject({ currentVersion, isUpdateAvailable });
});

test.each([[[]], [['qimo current:2021.1.0', 'no colon']], [['qimo current:', 'qimo latest:2021.1.0']]])('%j tells no versions', stdout => {
  expect(() => readVersions({ stdout, stderr: [] }, '2021.1.0')).toThrow('nicht lesbar');
});
