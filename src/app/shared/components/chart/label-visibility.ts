/* What the user has switched off in a legend stays off in all charts, for as long as the browser's tab lives. */

const keyOf = (label: string) => `LABEL_${label.split(':')[0]}`;

export function isLabelVisible(label: string, orElse = true): boolean {
  const stored = sessionStorage.getItem(keyOf(label));
  return stored === null ? orElse : stored !== 'false';
}

export function setLabelVisible(label: string, isVisible: boolean | undefined): void {
  if (isVisible !== undefined) {
    sessionStorage.setItem(keyOf(label), String(isVisible));
  }
}
