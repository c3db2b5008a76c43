/*
 * Checks which restart step opens the list and which step closes it, depending on product type and
 * role.
 */
import { expect, test } from 'vitest';
import { Role } from '@shared/type/role';
import { getSteps } from './steps';

// The type decides the first step, the role the last. Digits don't carry over: "brana-10" expects
// the BRANA_20_30 text, plain "brana" the BRANA_10 one.
test.each([
  { producttype: 'brana', role: Role.OWNER, restart: 'BRANA_10.STEP_EMS_RESTART', last: 'STEP_CONTACT_INSTALLER' },
  { producttype: 'brana-10', role: Role.INSTALLER, restart: 'BRANA_20_30.STEP_EMS_RESTART', last: 'STEP_SERVICE' },
  { producttype: 'Brana 20 & 30', role: Role.ADMIN, restart: 'BRANA_20_30.STEP_EMS_RESTART', last: 'STEP_SERVICE' },
  { producttype: 'Maxil 30-Serie', role: Role.GUEST, restart: 'STEP_EMS_RESTART', last: 'STEP_CONTACT_INSTALLER' },
  { producttype: '', role: Role.OWNER, restart: 'STEP_EMS_RESTART', last: 'STEP_CONTACT_INSTALLER' },
])('role $role at a "$producttype"', ({ producttype, role, restart, last }) => {
  // `true` stands for a configured service contact, as offline.ts passes it.
  const steps = getSteps(producttype, role, true).map(({ description }) => description);
  expect(steps).toHaveLength(4);
  expect(steps[0]).toBe(`OFFLINE.${restart}.DESCRIPTION`);
  expect(steps[3]).toBe(`OFFLINE.DEFAULT.${last}.DESCRIPTION`);
});
