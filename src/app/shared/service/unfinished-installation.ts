import type { EdgeRecord } from '@shared/jsonrpc/backend';

/** What an unfinished installation keeps for as long as its window is open, so that a reload goes on where it was. */
export const INSTALLATION_KEYS = [
  'user',
  'viewIndex',
  'ibn',
  'draft',
  'configuring',
  'edge',
  'emsBoxSerialNumber',
  'emsType',
  'written',
] as const;

// For all windows: each notices a logout only with its next connection.
const LOGGED_OUT = 'LOGGED_OUT';

/** It holds a customer's name and address: a refused token leaves it for its own user, a logout and everybody else's login do not. */
export const unfinishedInstallation = {
  /** The site that it is about. What can't be read counts as not there. */
  readSite(): Pick<EdgeRecord, 'id' | 'comment'> | null {
    try {
      return JSON.parse(sessionStorage.getItem('edge') ?? 'null');
    } catch {
      return null;
    }
  },

  /** What it has written onto its site is there all the same. */
  discardAnswers(): void {
    INSTALLATION_KEYS.filter(key => key !== 'written').forEach(key => sessionStorage.removeItem(key));
  },

  forget(): void {
    INSTALLATION_KEYS.forEach(key => sessionStorage.removeItem(key));
  },

  onLogout(): void {
    localStorage.setItem(LOGGED_OUT, 'true');
  },

  /** Once nothing of the user is on the screen any more. */
  onLoginEnded(): void {
    if (localStorage.getItem(LOGGED_OUT)) {
      this.forget();
    }
  },

  onLogin(userId: string): void {
    localStorage.removeItem(LOGGED_OUT);
    if ((sessionStorage.getItem('user') ?? userId) !== userId) {
      this.forget();
    }
  },
};
