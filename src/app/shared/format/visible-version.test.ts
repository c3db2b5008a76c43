/*
 * Checks how much of a version each role sees, from the full text down to nothing while the role
 * is null.
 */
import { expect, test } from 'vitest';
import { Role } from '@shared/type/role';
import { visibleVersion } from './visible-version';

// Only the last hyphen and what follows go, so "-rc-2" leaves "-rc".
test.each([
  { version: '2024.6.1-SNAPSHOT', role: 'ADMIN', text: '2024.6.1-SNAPSHOT' },
  { version: '2024.6.1-SNAPSHOT', role: Role.INSTALLER, text: '2024.6.1' },
  { version: '2024.6.1-rc-2', role: 'guest', text: '2024.6.1-rc' },
  { version: '2024.6.1', role: Role.OWNER, text: '2024.6.1' },
  { version: '2024.6.1', role: null, text: '' },
])('$role sees "$text" of $version', ({ version, role, text }) => {
  expect(visibleVersion(version, role)).toBe(text);
});
