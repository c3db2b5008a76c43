import type { INSTALLATION_KEYS } from '@shared/service/unfinished-installation';

type Key = (typeof INSTALLATION_KEYS)[number];

export const store = {
  read: (key: Key): string | null => sessionStorage.getItem(key),
  write: (key: Key, text: string): void => sessionStorage.setItem(key, text),
  remove: (key: Key): void => sessionStorage.removeItem(key),

  /** What can't be read counts as not there. */
  readRecord<T extends object>(key: 'ibn' | 'draft' | 'edge'): Partial<T> | null {
    try {
      const record: unknown = JSON.parse(store.read(key) ?? 'null');
      return typeof record === 'object' ? record : null;
    } catch (failure) {
      console.warn(`The stored [${key}] is unreadable`, failure);
      return null;
    }
  },
};
