/** What a user may do, in general or on one site. The smaller the number, the more. */
export enum Role {
  ADMIN = 0,
  INSTALLER = 1,
  OWNER = 2,
  GUEST = 3,
}

/** The roles as the Backend writes them, in the order of their numbers. */
const ROLE_TEXTS = ['admin', 'installer', 'owner', 'guest'];

// eslint-disable-next-line @typescript-eslint/no-namespace -- Lets the enumeration carry its own functions.
export namespace Role {
  /** Whoever has a role that the client doesn't know gets the rights of a guest. */
  export function getRole(name: string): Role {
    const text = name.toLowerCase();
    const role = ROLE_TEXTS.indexOf(text);
    if (role < 0) {
      console.warn(`Role [${text}] not found.`);
      return Role.GUEST;
    }
    return role;
  }

  /** Whether the first role has all rights of the second. */
  export function isAtLeast(role1: Role | string | null | undefined, role2: Role | string | null | undefined): boolean {
    return role1 != null && role2 != null && toRole(role1) <= toRole(role2);
  }

  function toRole(role: Role | string): Role {
    return typeof role === 'string' ? getRole(role) : role;
  }
}
