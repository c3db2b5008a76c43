import { RGBColor } from '@shared/type/rgb-color';

/** Takes "rgb(...)" and "rgba(...)" alike: an opacity that is there already is replaced. */
export function rgbStringToRgba(color: string, opacity: number): string {
  return RGBColor.rgbStringToRgba(opacity, color);
}

export const changeOpacityFromRGBA = rgbStringToRgba;
