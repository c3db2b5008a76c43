/** Decides the separators of numbers. Czech ones are written as in German. */
export function numberLocaleOf(language: string): string {
  return language === 'cs' ? 'de' : language;
}
