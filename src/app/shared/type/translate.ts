/** What pure functions need of the translation service. */
export interface Translate {
  instant(key: string, params?: Record<string, unknown>): string;
}
