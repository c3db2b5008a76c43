/*
 * The library makes an object for every single value: for a day that is half of a chart's time, for a year of quarter hours seconds.
 * These two draw from the values themselves, and those that share a pixel together. The tooltip still finds each of them.
 */
import { BarController, BarElement, DatasetController } from 'chart.js';
import type { Value } from '@shared/type/value';
import { findBiggestNumber, findSmallestNumber } from '@shared/utils/array-utils';

/** What their datasets hold in place of the library's points. */
export interface PlainValues {
  readonly positions: readonly number[];
  readonly values: readonly Value[];
}

interface SlotStyle {
  readonly backgroundColor: string;
  readonly frameColor?: string;
}

interface LineStyle {
  readonly borderColor: string;
  readonly borderDash: readonly number[];
  readonly backgroundColor: string;
  /** Between the line and 0. */
  readonly isFilled: boolean;
  /** Each value stands until the next one. */
  readonly isStepped: boolean;
  readonly lift: number;
}

export const LINE_WIDTH = 2.25;
/** From so many values on, a line is thin and has no filling. */
const DENSE = 2000;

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
    const { backgroundColor, frameColor } = this.getDataset() as unknown as SlotStyle;
    const frame = Math.min(2, step / 8);
    ctx.save();
    Object.assign(ctx, { fillStyle: backgroundColor, strokeStyle: frameColor, lineWidth: frame });
    for (const { x, places, count, least, most } of columnsOf(this).filter(({ count }) => count > 0)) {
      const top = Math.min(base, vScale!.getPixelForValue(most));
      const bottom = Math.max(base, vScale!.getPixelForValue(least));
      // The more bars, the stronger the colour; a single one can still be seen.
      ctx.globalAlpha = Math.sqrt(count / places);
      const [left, width, height] = [x - step / 2, step * places - gap, bottom - top];
      ctx.fillRect(left, top, width, height);
      if (frameColor && height > 0) {
        ctx.strokeRect(left + frame / 2, top + frame / 2, width - frame, height - frame);
      }
    }
    ctx.restore();
  }
}

/** A line that ends at each missing value. */
export class PlainLine extends DatasetController {
  static readonly id = 'line';
  // The library insists on a kind of element, though there will be none.
  static readonly defaults = { dataElementType: BarElement.id };

  protected override getMinMax(): { min: number; max: number } {
    return rangeOf(valuesOf(this));
  }

  override draw(): void {
    const { ctx } = this.chart;
    const style = this.getDataset() as unknown as LineStyle;
    ctx.save();
    ctx.translate(0, -style.lift);
    if (valuesOf(this).positions.length > DENSE) {
      this.drawColumns(style);
    } else {
      this.drawPath(style);
    }
    ctx.restore();
  }

  private drawPath({ borderColor, borderDash, backgroundColor, isFilled, isStepped }: LineStyle): void {
    const { ctx } = this.chart;
    const { iScale, vScale } = this.getMeta();
    const { positions, values } = valuesOf(this);
    const base = vScale!.getBasePixel();
    const [line, area] = [new Path2D(), new Path2D()];
    const isGap = (index: number) => index >= positions.length || !Number.isFinite(values[index]);
    positions.forEach((position, index) => {
      if (isGap(index)) {
        return;
      }
      const x = iScale!.getPixelForValue(position);
      const y = vScale!.getPixelForValue(values[index]!);
      const until = isStepped ? iScale!.getPixelForValue(positions[index + 1] ?? iScale!.max) : x;
      // A point can't be seen: what stands alone, as January does in its year, is as long as a step.
      const isPoint = until === x && isGap(index - 1) && isGap(index + 1);
      const reach = isPoint ? iScale!.width / positions.length / 2 : 0;
      const [start, end] = [x - reach, until + reach];
      if (isGap(index - 1)) {
        line.moveTo(start, y);
        area.moveTo(start, base);
      } else {
        line.lineTo(start, y);
      }
      area.lineTo(start, y);
      if (end > start) {
        line.lineTo(end, y);
        area.lineTo(end, y);
      }
      if (isGap(index + 1)) {
        area.lineTo(end, base);
      }
    });
    Object.assign(ctx, { fillStyle: backgroundColor, strokeStyle: borderColor, lineWidth: LINE_WIDTH, lineJoin: 'round' });
    if (isFilled) {
      ctx.fill(area);
    }
    ctx.setLineDash(borderDash);
    ctx.stroke(line);
  }

  /** Keeps every peak. */
  private drawColumns({ borderColor }: LineStyle): void {
    const { ctx } = this.chart;
    const { vScale } = this.getMeta();
    ctx.fillStyle = borderColor;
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
  }
}
