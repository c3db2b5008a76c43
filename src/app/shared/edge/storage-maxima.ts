/** From this version on a site tells how much its storage can take and how much it can give. Before, one maximum stood for both. */
export const TWO_MAXIMA_VERSION = '2024.2.2';

export const MOST_CHARGE = '_sum/EssMinDischargePower';
export const MOST_DISCHARGE = '_sum/EssMaxDischargePower';
export const MOST_OF_BOTH = '_sum/EssMaxApparentPower';

export function storageMaxima(hasTwo: boolean): string[] {
  return hasTwo ? [MOST_CHARGE, MOST_DISCHARGE] : [MOST_OF_BOTH];
}
