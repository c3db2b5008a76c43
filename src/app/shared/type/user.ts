/*
 * Turns a user record into an object that answers questions about role and theme. `from` refuses
 * incomplete records, whereas the constructor takes whatever it gets.
 */
import { environment } from '@environments/environment';
import type { UserRecord } from '@shared/jsonrpc/login';
import { hasKeys } from '@shared/utils/object-utils';
import { Role } from './role';

export class User implements UserRecord {
  constructor(
    readonly id: string,
    readonly name: string,
    readonly globalRole: UserRecord['globalRole'],
    readonly language: string | null,
    readonly hasMultipleEdges: boolean,
    public settings: Record<string, unknown>,
  ) {}

  /** None for a record that lacks one of its members. */
  static from(record: UserRecord | null | undefined): User | null {
    if (!record || !hasKeys(record, User.getPropertyKeys())) {
      return null;
    }
    // Settings that are null become an empty object, so that the theme can be looked up without a
    // check.
    return new User(record.id, record.name, record.globalRole, record.language, record.hasMultipleEdges, record.settings ?? {});
  }

  static getPropertyKeys(): (keyof UserRecord)[] {
    // The type only ensures that each entry is a key of the record; a key left out here is not
    // missed by the compiler.
    return ['id', 'name', 'globalRole', 'language', 'hasMultipleEdges', 'settings'];
  }

  /** An Edge keeps no settings for its users: there the device knows the theme. */
  getThemeFromSettings(): string | null {
    return environment.backend === 'Ardenix Edge' ? localStorage.getItem('THEME') : ((this.settings['theme'] as string) ?? null);
  }

  isAtLeast(role: Role | string): boolean {
    return Role.isAtLeast(this.globalRole, role);
  }
}
