/*
 * Checks the ranking of roles, given as numbers or as texts in either case, and the fallback for
 * unknown names.
 */
import { expect, test, vi } from 'vitest';
import { Role } from './role';

test.each([
  { role: 'owner', other: 'guest', isAtLeast: true },
  { role: Role.ADMIN, other: 'installer', isAtLeast: true },
  { role: Role.OWNER, other: Role.OWNER, isAtLeast: true },
  { role: Role.GUEST, other: Role.OWNER, isAtLeast: false },
  { role: 'INSTALLER', other: Role.ADMIN, isAtLeast: false },
  { role: undefined, other: Role.GUEST, isAtLeast: false },
  { role: Role.ADMIN, other: null, isAtLeast: false },
])('$role has the rights of $other: $isAtLeast', ({ role, other, isAtLeast }) => {
  expect(Role.isAtLeast(role, other)).toBe(isAtLeast);
});

// "constructor" would be found by a lookup on a plain object, and "0" is the number of the admin
// as text; neither may grant more than a guest has.
test.each(['superuser', 'constructor', '0', ''])('the unknown role "%s" gets the rights of a guest', name => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(Role.getRole(name)).toBe(Role.GUEST);
  expect(warn).toHaveBeenCalledWith(`Role [${name}] not found.`);
});
