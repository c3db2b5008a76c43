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
    const inBrackets = /\((.*?)\)/.exec(color)?.[1] ?? '';
    const [red, green, blue] = inBrackets.split(',').map(part => parseInt(part, 10));
    if (![red, green, blue].every(Number.isInteger)) {
      throw new Error(RGBColor.INVALID_RGB_VALUES_ERROR);
    }
    return new RGBColor(red, green, blue);
  }

  toString(): string {
    return `rgb(${this.red},${this.green},${this.blue})`;
  }

  toRgba(opacity: number): string {
    return `rgba(${this.red},${this.green},${this.blue},${opacity})`;
  }
}
