/*
 * Holds the codes of the countries and turns them into options whose labels are in the current
 * language.
 */
import type { Translate } from './translate';

export enum Country {
  GERMANY = 'de',
  AUSTRIA = 'at',
  SWITZERLAND = 'ch',
  SWEDEN = 'se',
  CZECH_REPUBLIK = 'cz',
  NETHERLANDS = 'nl',
  GREECE = 'gr',
}

/** The countries that address forms offer, in the order of the list. */
const COUNTRY_NAMES = [
  [Country.GERMANY, 'General.Country.germany'],
  [Country.AUSTRIA, 'General.Country.austria'],
  [Country.SWITZERLAND, 'General.Country.switzerland'],
  [Country.SWEDEN, 'General.Country.sweden'],
  [Country.NETHERLANDS, 'General.Country.netherlands'],
  [Country.CZECH_REPUBLIK, 'General.Country.czech'],
  [Country.GREECE, 'General.Country.GREECE'],
] as const;

/**
 * `instant` gives the text of the moment: options made before a change of language keep their old
 * labels until this is called again.
 */
export const COUNTRY_OPTIONS = (translate: Translate): { value: Country; label: string }[] =>
  COUNTRY_NAMES.map(([value, name]) => ({ value, label: translate.instant(name) }));
