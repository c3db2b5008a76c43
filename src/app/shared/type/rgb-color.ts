/*
 * Converts colours between CSS text and three numbers, so that a chart can give a colour another
 * opacity. Reading checks for integers, while writing checks only for absent values.
 */
import { getSubstringInBetween } from '@shared/utils/string-utils';

/** A colour of the charts. */
export class RGBColor {
  static readonly INVALID_RGB_VALUES_ERROR = 'All values need to be valid';

  constructor(
    readonly red: number,
    readonly green: number,
    readonly blue: number,
  ) {}

  /** Reads "rgb(54, 174, 209)" and "rgba(54, 174, 209, 0.2)", without the opacity. */
  static fromString(color: string): RGBColor {
    // "rgba(54, 174, 209, 0.2)" splits into four parts; `parseInt` skips the leading spaces, and
    // the fourth part is dropped here.
    const [red, green, blue] = (getSubstringInBetween('(', ')', color) ?? '').split(',').map(part => parseInt(part, 10));
    assertAll(Number.isInteger, red, green, blue);
    return new RGBColor(red, green, blue);
  }

  static rgbStringToRgba(opacity: number, color: string): string {
    return RGBColor.fromString(color).toRgba(opacity);
  }

  toString(): string {
    // The constructor checks nothing, so a gap in a colour built directly shows up only here.
    assertAll(isPresent, this.red, this.green, this.blue);
    return `rgb(${this.red},${this.green},${this.blue})`;
  }

  toRgba(opacity: number): string {
    assertAll(isPresent, opacity);
    return `rgba(${this.red},${this.green},${this.blue},${opacity})`;
  }
}

const isPresent = (value: unknown) => value != null;

function assertAll(isValid: (value: unknown) => boolean, ...values: unknown[]): void {
  if (!values.every(isValid)) {
    throw new Error(RGBColor.INVALID_RGB_VALUES_ERROR);
  }
}
