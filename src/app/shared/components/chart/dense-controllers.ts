/*
 * A year of quarter hours has 35,040 values in each dataset. The library makes an object for every single one, which takes seconds on a
 * phone. These two draw from the values themselves, and those that share a pixel together. The tooltip still finds each of them.
 */
import { BarController, type DatasetController, LineController } from 'chart.js';
import type { Value } from '@shared/type/value';
import { findBiggestNumber, findSmallestNumber } from '@shared/utils/array-utils';

/** What their datasets hold in place of the library's points. */
export interface PlainValues {
  readonly positions: readonly number[];
  readonly values: readonly Value[];
}

/** Neighbouring places that take about a pixel, or a single one where there is more room. */
interface Column {
  readonly x: number;
  readonly places: number;
  /** How many of them have a value. */
  count: number;
  least: number;
  most: number;
  last: number;
}

function valuesOf(controller: DatasetController): PlainValues {
  return controller.getDataset() as unknown as PlainValues;
}

function rangeOf({ values }: PlainValues): { min: number; max: number } {
  return { min: findSmallestNumber(values) ?? Infinity, max: findBiggestNumber(values) ?? -Infinity };
}

function columnsOf(controller: DatasetController): Column[] {
  const { positions, values } = valuesOf(controller);
  const scale = controller.getMeta().iScale!;
  const together = Math.ceil(positions.length / Math.max(1, scale.width));
  const columns: Column[] = [];
  for (let first = 0; first < positions.length; first += together) {
    const places = Math.min(together, positions.length - first);
    const column = { x: scale.getPixelForValue(positions[first]), places, count: 0, least: Infinity, most: -Infinity, last: NaN };
    for (let index = first; index < first + places; index++) {
      const value = values[index];
      if (value != null) {
        column.count++;
        column.least = Math.min(column.least, value);
        column.most = Math.max(column.most, value);
        column.last = value;
      }
    }
    columns.push(column);
  }
  return columns;
}

/** One bar for each step, as wide as the step, beside or upon no other. */
export class SlotBars extends BarController {
  static override readonly id = 'slotBars';
  static override readonly defaults = { ...BarController.defaults };

  protected override getMinMax(): { min: number; max: number } {
    return rangeOf(valuesOf(this));
  }

  override draw(): void {
    const { ctx } = this.chart;
    const { iScale, vScale } = this.getMeta();
    const step = iScale!.width / valuesOf(this).positions.length;
    const gap = step > 6 ? 1 : 0;
    const base = vScale!.getBasePixel();
    ctx.save();
    ctx.fillStyle = this.getDataset().backgroundColor as string;
    for (const { x, places, count, least, most } of columnsOf(this).filter(({ count }) => count > 0)) {
      const top = Math.min(base, vScale!.getPixelForValue(most));
      const bottom = Math.max(base, vScale!.getPixelForValue(least));
      // The more bars, the stronger the colour; a single one can still be seen.
      ctx.globalAlpha = Math.sqrt(count / places);
      ctx.fillRect(x - step / 2, top, step * places - gap, bottom - top);
    }
    ctx.restore();
  }
}

/** A thin line without a filling. It keeps every peak. */
export class PlainLine extends LineController {
  static override readonly id = 'plainLine';
  static override readonly defaults = { ...LineController.defaults };

  override update(): void {
    // There are no elements to place.
  }

  override getMaxOverflow(): number {
    return 0;
  }

  protected override getMinMax(): { min: number; max: number } {
    return rangeOf(valuesOf(this));
  }

  override draw(): void {
    const { ctx } = this.chart;
    const { vScale } = this.getMeta();
    ctx.save();
    ctx.fillStyle = this.getDataset().borderColor as string;
    const columns = columnsOf(this);
    columns.forEach(({ x, count, least, most }, index) => {
      if (count > 0) {
        // From where the column before has ended.
        const from = columns[index - 1]?.count ? columns[index - 1].last : least;
        const top = vScale!.getPixelForValue(Math.max(most, from));
        const bottom = vScale!.getPixelForValue(Math.min(least, from));
        ctx.fillRect(x - 0.5, top - 0.5, Math.max(1, (columns[index + 1]?.x ?? x) - x), bottom - top + 1);
      }
    });
    ctx.restore();
  }
}
