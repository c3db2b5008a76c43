/** What the client keeps where the browser refuses its storage, or refuses to write there: as long as the page is open, not longer. */
class PageStorage {
  constructor(kept: object) {
    Object.assign(this, kept);
  }

  getItem(key: string): string | null {
    return Object.hasOwn(this, key) ? String(Reflect.get(this, key)) : null;
  }

  setItem(key: string, text: string): void {
    Object.assign(this, { [key]: text });
  }

  removeItem(key: string): void {
    Reflect.deleteProperty(this, key);
  }

  clear(): void {
    Object.keys(this).forEach(key => this.removeItem(key));
  }
}

for (const name of ['localStorage', 'sessionStorage'] as const) {
  let kept = {};
  try {
    const storage = globalThis[name];
    kept = storage;
    storage.setItem('TEST', '');
    storage.removeItem('TEST');
  } catch {
    Object.defineProperty(globalThis, name, { value: new PageStorage(kept) });
  }
}
