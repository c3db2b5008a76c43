/*
 * A year of quarter hours has 35,040 values in each dataset. The library looks up the options of every single one, which takes seconds
 * on a phone. These two look them up once.
 */
import { BarController, LineController } from 'chart.js';

type Elements = Record<string, unknown>[];
type Point = { x: number; y: number | null };

/** One bar for each step, as wide as the step, beside or upon no other. */
export class SlotBars extends BarController {
  static override readonly id = 'slotBars';
  static override readonly defaults = { ...BarController.defaults };

  override updateElements(elements: unknown[], start: number, count: number): void {
    const { iScale, vScale, _parsed } = this._cachedMeta;
    const points = _parsed as Point[];
    const base = vScale!.getBasePixel();
    const width = iScale!.width / points.length;
    const options = this.resolveDataElementOptions(0, 'default');
    for (let index = start; index < start + count; index++) {
      const { x, y } = points[index];
      const bar = (elements as Elements)[index];
      bar['skip'] = y === null;
      bar['x'] = iScale!.getPixelForValue(x);
      bar['y'] = vScale!.getPixelForValue(y ?? 0);
      bar['base'] = base;
      bar['width'] = width;
      bar['options'] = options;
    }
  }

  override draw(): void {
    const { ctx } = this.chart;
    ctx.fillStyle = this.getDataset().backgroundColor as string;
    // One path of all bars would take seconds to fill.
    for (const { skip, x, y, base, width } of this._cachedMeta.data as unknown as Record<string, number>[]) {
      if (!skip) {
        const gap = width > 6 ? 1 : 0;
        ctx.fillRect(x - width / 2, Math.min(y, base), width - gap, Math.abs(base - y));
      }
    }
  }
}

/** A line without points of their own look. */
export class PlainLine extends LineController {
  static override readonly id = 'plainLine';
  static override readonly defaults = { ...LineController.defaults };

  override updateElements(elements: unknown[], start: number, count: number): void {
    const { iScale, vScale, _parsed } = this._cachedMeta;
    const options = this.resolveDataElementOptions(0, 'default');
    for (let index = start; index < start + count; index++) {
      const { x, y } = _parsed[index] as Point;
      const point = (elements as Elements)[index];
      point['skip'] = y === null;
      point['stop'] = false;
      point['x'] = iScale!.getPixelForValue(x);
      point['y'] = vScale!.getPixelForValue(y ?? 0);
      point['options'] = options;
    }
  }
}
