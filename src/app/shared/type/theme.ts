export enum Theme {
  LIGHT = 'light',
  DARK = 'dark',
  SYSTEM = 'system',
}

/** The colours to show for a chosen theme: "system" is what the device prefers at this moment. */
export function getValidBrowserTheme(theme: string | null | undefined): string {
  if (theme === Theme.SYSTEM) {
    return matchMedia('(prefers-color-scheme: dark)').matches ? Theme.DARK : Theme.LIGHT;
  }
  return theme || Theme.LIGHT;
}

export function updateTheme(theme: string | null | undefined): void {
  document.documentElement.setAttribute('data-theme', getValidBrowserTheme(theme));
}
