/* What the user has switched off in a legend stays off in all charts, for as long as the browser's tab lives. */

const keyOf = (name: string) => `LABEL_${name}`;

export function isLabelVisible(name: string, orElse = true): boolean {
  const stored = sessionStorage.getItem(keyOf(name));
  return stored === null ? orElse : stored !== 'false';
}

export function setLabelVisible(name: string, isVisible: boolean | undefined): void {
  if (isVisible !== undefined) {
    sessionStorage.setItem(keyOf(name), String(isVisible));
  }
}
