import { Role } from '@shared/type/role';

/** "2024.6.1-SNAPSHOT" for administrators, "2024.6.1" for everybody else, and nothing before the role is known. */
export function visibleVersion(version: string, role: Role | string | null | undefined): string {
  if (role == null) {
    return '';
  }
  return Role.isAtLeast(role, Role.ADMIN) ? version : version.replace(/-[^-]*$/, '');
}
