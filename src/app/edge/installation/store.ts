import type { INSTALLATION_KEYS } from '@shared/service/unfinished-installation';

type Key = (typeof INSTALLATION_KEYS)[number];

export const store = {
  read: (key: Key): string | null => sessionStorage.getItem(key),
  write: (key: Key, text: string): void => sessionStorage.setItem(key, text),
  remove: (key: Key): void => sessionStorage.removeItem(key),

  /** Late news of one site have no place in the installation of the next one. */
  isAbout: (edgeId: string): boolean => store.readRecord<{ id: string }>('edge')?.id === edgeId,

  /** The components that this window has created on a site. */
  readWritten(edgeId: string): string[] {
    const [id, ...componentIds] = store.read('written')?.split(' ') ?? [];
    return id === edgeId ? componentIds : [];
  },

  noteWritten(edgeId: string, componentId: string): void {
    if (store.isAbout(edgeId)) {
      store.write('written', [edgeId, ...store.readWritten(edgeId), componentId].join(' '));
    }
  },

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
