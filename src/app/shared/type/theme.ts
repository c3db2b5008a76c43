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
  const { documentElement: page } = document;
  page.setAttribute('data-theme', getValidBrowserTheme(theme));
  // Phones paint what surrounds the page in this colour.
  const background = getComputedStyle(page).getPropertyValue('--ion-background-color');
  document.querySelector('meta[name=theme-color]')?.setAttribute('content', background);
}
