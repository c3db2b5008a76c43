/*
 * A year of quarter hours has 35,040 values in each dataset. The library makes an object for every single one, which takes seconds on a
 * phone. These two draw from the values themselves, and those that share a pixel together. The tooltip still finds each of them.
 */
import { BarController, type ChartMeta, LineController } from 'chart.js';

type Point = { x: number; y: number | null };

/** Neighbouring points that take about a pixel, or a single one where there is more room. */
interface Column {
  readonly x: number;
  readonly count: number;
  /** Without the gaps. */
  readonly values: number[];
}

function columnsOf({ iScale, _parsed }: ChartMeta): Column[] {
  const points = _parsed as Point[];
  const together = Math.ceil(points.length / Math.max(1, iScale!.width));
  const columns: Column[] = [];
  for (let first = 0; first < points.length; first += together) {
    const values = points.slice(first, first + together).map(({ y }) => y);
    columns.push({ x: iScale!.getPixelForValue(points[first].x), count: values.length, values: values.filter(y => y !== null) });
  }
  return columns;
}

/** One bar for each step, as wide as the step, beside or upon no other. */
export class SlotBars extends BarController {
  static override readonly id = 'slotBars';
  static override readonly defaults = { ...BarController.defaults };

  override buildOrUpdateElements(): void {
    this._cachedMeta._parsed = this.getDataset().data;
  }

  override draw(): void {
    const { ctx } = this.chart;
    const { iScale, vScale, _parsed } = this._cachedMeta;
    const step = iScale!.width / _parsed.length;
    const gap = step > 6 ? 1 : 0;
    const base = vScale!.getBasePixel();
    ctx.save();
    ctx.fillStyle = this.getDataset().backgroundColor as string;
    for (const { x, count, values } of columnsOf(this._cachedMeta).filter(({ values }) => values.length > 0)) {
      const top = Math.min(base, vScale!.getPixelForValue(Math.max(...values)));
      const bottom = Math.max(base, vScale!.getPixelForValue(Math.min(...values)));
      // The more bars, the stronger the colour; a single one can still be seen.
      ctx.globalAlpha = Math.sqrt(values.length / count);
      ctx.fillRect(x - step / 2, top, step * count - gap, bottom - top);
    }
    ctx.restore();
  }
}

/** A thin line without a filling. It keeps every peak. */
export class PlainLine extends LineController {
  static override readonly id = 'plainLine';
  static override readonly defaults = { ...LineController.defaults };

  override buildOrUpdateElements(): void {
    this._cachedMeta._parsed = this.getDataset().data;
  }

  override update(): void {
    // There are no elements to place.
  }

  override getMaxOverflow(): number {
    return 0;
  }

  override draw(): void {
    const { ctx } = this.chart;
    const { vScale } = this._cachedMeta;
    ctx.save();
    ctx.fillStyle = this.getDataset().borderColor as string;
    const columns = columnsOf(this._cachedMeta);
    columns.forEach(({ x, values }, index) => {
      if (values.length > 0) {
        // From where the column before has ended.
        const reach = [...values, ...(columns[index - 1]?.values.slice(-1) ?? [])];
        const [top, bottom] = [Math.max(...reach), Math.min(...reach)].map(value => vScale!.getPixelForValue(value));
        ctx.fillRect(x - 0.5, top - 0.5, Math.max(1, (columns[index + 1]?.x ?? x) - x), bottom - top + 1);
      }
    });
    ctx.restore();
  }
}
