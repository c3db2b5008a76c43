/*
 * Turns fixed lists and enums into label and value pairs to choose from, and finds the label again
 * for a value that was chosen. Two of the lists are built on each call: the directions from
 * translated words, the power factors from the names in the enum itself.
 */
import { Country } from '@shared/type/country';
import type { Translate } from '@shared/type/translate';
import { FeedInSetting } from './enums';

export interface Option<T> {
  label: string;
  value: T;
}

/** What the installer read when choosing this value. */
export const labelOf = <T>(value: T | undefined, options: readonly Option<T>[]): string | undefined =>
  options.find(option => option.value === value)?.label;

/** Options that read as they are. */
export const optionsOf = <T>(values: readonly T[]): Option<T>[] => values.map(value => ({ value, label: String(value) }));

export const picture = (name: string): string => `assets/img/installation/${name}.svg`;

/** The countries as the inverter's grid codes name them. */
export enum SafetyCountry {
  GERMANY = 'GERMANY',
  AUSTRIA = 'AUSTRIA',
  SWITZERLAND = 'SWITZERLAND',
  SWEDEN = 'SWEDEN',
  /**
   * The text differs from the member's name here and in the next line, so compare with the member
   * and not with its name.
   */
  CZECH_REPUBLIK = 'CZECH',
  NETHERLANDS = 'HOLLAND',
  GREECE_MAINLAND = 'GREECE_MAINLAND',
}

/**
 * The Record type makes the compiler ask for an entry as soon as a Country is added.
 */
const SAFETY_COUNTRIES: Record<Country, SafetyCountry> = {
  [Country.GERMANY]: SafetyCountry.GERMANY,
  [Country.AUSTRIA]: SafetyCountry.AUSTRIA,
  [Country.SWITZERLAND]: SafetyCountry.SWITZERLAND,
  [Country.SWEDEN]: SafetyCountry.SWEDEN,
  [Country.CZECH_REPUBLIK]: SafetyCountry.CZECH_REPUBLIK,
  [Country.NETHERLANDS]: SafetyCountry.NETHERLANDS,
  [Country.GREECE]: SafetyCountry.GREECE_MAINLAND,
};

export function getSafetyCountry(country: Country | undefined): SafetyCountry | undefined {
  return country && SAFETY_COUNTRIES[country];
}

const DIRECTIONS = ['SOUTH', 'SOUTH_WEST', 'WEST', 'SOUTH_EAST', 'EAST', 'NORTH_WEST', 'NORTH_EAST', 'NORTH'];

/** Only people read an orientation, so it is kept as the word that the installer saw. */
export const DIRECTIONS_OPTIONS = (translate: Translate): Option<string>[] =>
  optionsOf(DIRECTIONS.map(direction => translate.instant(`INSTALLATION.PROTOCOL_PV.DIRECTIONS.${direction}`)));

/**
 * The label is cut from the enum's text: 'LEADING_0_80' loses its beginning, '0_80' becomes
 * '0.80', and 'LAGGING_0_80' becomes '-0.80'. Only the first underscore is replaced, so one
 * decimal point is all that a name can hold.
 */
export const FEED_IN_POWER_FACTOR_OPTIONS = (): Option<FeedInSetting>[] => {
  const factors = (beginning: string, sign: string) =>
    Object.values(FeedInSetting)
      .filter(setting => setting.startsWith(beginning))
      .map(value => ({ value, label: sign + value.slice(beginning.length).replace('_', '.') }));
  return [...factors('LEADING_', ''), ...factors('LAGGING_', '-')];
};
