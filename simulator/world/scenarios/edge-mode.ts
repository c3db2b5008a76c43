import type { Scenario } from '../world.ts';
import { account, on } from './accounts.ts';
import { FAMILY_HOME } from './sites.ts';

const PASSWORDS = { admin: 'admin', installer: 'installer', owner: 'user', guest: 'guest' };

/** One Edge that serves the client about itself: each role has a password, nobody a name. */
export function edgeMode(): Scenario {
  const roles = ['admin', 'installer', 'owner', 'guest'] as const;
  return {
    isEdge: true,
    users: Object.fromEntries(roles.map(role => [role, account(role, role, on(role, 'edge0'), { password: PASSWORDS[role] })])),
    edges: { edge0: FAMILY_HOME },
  };
}
