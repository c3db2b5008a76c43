import { expect, type Locator, type Page } from '@playwright/test';
import type { Chart, ChartDataset, LinearScaleOptions } from 'chart.js';

export interface DrawnDataset {
  /** As in the legend, with the total. */
  readonly label: string;
  readonly type: string;
  readonly axis: string;
  readonly stack?: string;
  readonly hidden: boolean;
  readonly values: (number | null)[];
}

export interface Drawn {
  /** Milliseconds, or 0, 1, 2 on an axis of categories. */
  readonly times: number[];
  readonly datasets: DrawnDataset[];
  /** By "x", "left", "right" and "right2". */
  readonly axes: Record<string, { title: string; ticks: string[] }>;
  readonly boxes: { from: number; to: number }[];
  /** What is written above the bars. */
  readonly dataLabels: string[];
}

interface Plugins {
  boxes: { spans: Drawn['boxes'] };
  dataLabels: { texts: string[][] };
}

type Canvas = HTMLCanvasElement & { chart: Chart<'line'> };

/** Reads a chart as it is drawn: `new ChartReader(page, 'ax-energy-chart')`. */
export class ChartReader {
  readonly view: Locator;
  /** One button for each entry. */
  readonly legend: Locator;
  readonly banner: Locator;
  /** "No data available", or that the site is offline. */
  readonly nothing: Locator;

  constructor(within: Page | Locator, selector = 'ax-chart-view', index = 0) {
    this.view = within.locator(selector).filter({ visible: true }).nth(index);
    this.legend = this.view.locator('.legend button');
    this.banner = this.view.getByRole('alert');
    this.nothing = this.view.getByRole('status');
  }

  /** Waits for the end of a running load. After a tap, first wait for something that only the new picture has. */
  async read(): Promise<Drawn> {
    await expect(this.view.locator('[aria-busy=false] canvas')).toBeVisible();
    return this.view.locator('canvas').evaluate(({ chart }: Canvas) => {
      const { boxes, dataLabels } = chart.config.options!.plugins as unknown as Plugins;
      const datasets = chart.data.datasets as (ChartDataset<'line'> & { positions: number[]; values: DrawnDataset['values'] })[];
      return {
        times: datasets[0]?.positions ?? [],
        datasets: datasets.map(({ label, type, yAxisID, stack, hidden, positions, values }) => ({
          label: label!,
          type: /bar/i.test(type!) ? 'bar' : 'line',
          axis: yAxisID!,
          stack,
          hidden: hidden!,
          values: positions.map((_, index) => values[index] ?? null),
        })),
        axes: Object.fromEntries(
          Object.values(chart.scales).map(({ id, options, ticks }) => [
            id,
            { title: String((options as LinearScaleOptions).title.text), ticks: ticks.map(({ label }) => String(label)) },
          ]),
        ),
        boxes: boxes.spans,
        dataLabels: dataLabels.texts.flat(),
      };
    });
  }

  /** The values of the first dataset whose label begins so. */
  async values(name: string): Promise<(number | null)[] | undefined> {
    return (await this.read()).datasets.find(({ label }) => label.startsWith(name))?.values;
  }

  /** Whether a line has left its colour at each of these pairs of time and value. On the light theme, grid and fillings are too pale to count. */
  isInked(axis: string, points: number[][]): Promise<boolean[]> {
    return this.view.locator('canvas').evaluate(
      ({ chart: { ctx, scales } }: Canvas, { axis, points }) =>
        points.map(([time, value]) => {
          const { data } = ctx.getImageData(scales['x'].getPixelForValue(time) - 1, scales[axis].getPixelForValue(value) - 1, 3, 3);
          return data.some((share, index) => index % 4 === 3 && share > 160 && Math.min(...data.slice(index - 3, index)) < 200);
        }),
      { axis, points },
    );
  }

  /** Points at the nth value. Gives the title, then each line as "Name: value". On a phone the legend has the lines. */
  async tooltip(index: number): Promise<string[]> {
    const { times } = await this.read();
    const canvas = this.view.locator('canvas');
    await canvas.evaluate((canvas: Canvas, time) => {
      // A real pointer stands on whole pixels, and a step may be narrower than one.
      const event = new PointerEvent('pointermove');
      canvas.dispatchEvent(Object.defineProperty(event, 'offsetX', { value: canvas.chart.scales['x'].getPixelForValue(time) }));
      return new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)));
    }, times[index]);
    const tooltip = this.view.getByRole('tooltip');
    if (await tooltip.and(this.view.locator('.moment')).isVisible()) {
      const texts = [...(await tooltip.locator('b, span').allInnerTexts()), ...(await this.legend.allInnerTexts())];
      return texts.filter((text, index) => index === 0 || text.includes(':'));
    }
    return tooltip
      .locator('b, p')
      .evaluateAll(lines =>
        lines.map(line => [...line.querySelectorAll('span')].map(span => span.textContent).join(': ') || line.textContent),
      );
  }
}
