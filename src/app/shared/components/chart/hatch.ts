/*
 * Draws one small square, a pale ground with strong strokes over it, and repeats it as a canvas
 * pattern.
 */
import { rgbStringToRgba } from '@shared/utils/color-utils';

const TILE = 8;

/** A filling of strokes, of which the tiles fit together at 45, 90, 135 and 180 degrees. */
export function hatch(color: string, degrees: number): CanvasPattern {
  const context = new OffscreenCanvas(TILE, TILE).getContext('2d')!;
  context.fillStyle = rgbStringToRgba(color, 0.25);
  context.fillRect(0, 0, TILE, TILE);
  Object.assign(context, { strokeStyle: color, lineWidth: 2.5 });
  // A slanting stroke is wider than the corner it ends in. At 45 degrees those beside the middle
  // one touch (0, 0) and (8, 8), which would otherwise stay bare.
  for (const offset of [-TILE, 0, TILE]) {
    context.beginPath();
    if (degrees === 90) {
      context.moveTo(TILE / 2, 0);
      context.lineTo(TILE / 2, TILE);
    } else if (degrees === 180) {
      context.moveTo(0, TILE / 2);
      context.lineTo(TILE, TILE / 2);
    } else {
      const [from, to] = degrees === 45 ? [TILE, 0] : [0, TILE];
      context.moveTo(offset, from);
      context.lineTo(offset + TILE, to);
    }
    context.stroke();
  }
  return context.createPattern(context.canvas, 'repeat')!;
}
