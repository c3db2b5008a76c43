/* Draws the axes and datasets of a plot. Legend and tooltip are markup, which keyboards and screen readers can reach. */
import { BarController, BarElement, Chart, type ChartDataset, type ChartOptions, LinearScale, type ScaleOptions } from 'chart.js';
import type { Digits } from '@shared/format/format-number';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { Language } from '@shared/type/language';
import type { Translate } from '@shared/type/translate';
import { rgbStringToRgba } from '@shared/utils/color-utils';
import { getLabel, type Wording } from './chart-texts';
import { Colors } from './colors';
import { hatch } from './hatch';
import { LINE_WIDTH, PlainLine, type PlainValues, SlotBars } from './plain-controllers';
import { BAR_CHART_DATALABELS, inTwoLines, type PluginOptions, PLUGINS, TICK_PADDING, TITLE_ROOM, YAXIS_TITLE_POSITION } from './plugins';
import { axisOf, type ChartType, colorOf, type Dataset, DEFAULT_TIME_CHART_OPTIONS, isStepped, type Plot, type YAxis } from './plot';
import { getNearestIndex, getPositions, getXRange, getXTicks } from './x-scale';
import { getScaleOptions, getYAxisTitle, getYTickText, NUMBER_OF_Y_AXIS_TICKS } from './y-scale';

/** Where the pointer stands, in pixels of the canvas. */
export interface Cursor {
  /**
   * Counts along the plot's positions, and so also into the data of each dataset.
   */
  readonly index: number;
  readonly x: number;
  readonly top: number;
  readonly height: number;
  /** On the lines. */
  readonly dots: readonly { readonly dataset: Dataset; readonly y: number }[];
}

/**
 * What the theme decides, read once for each draw and handed down, so that the x axis, the colors
 * and the labels of one picture agree.
 */
interface Look {
  readonly isDark: boolean;
  readonly tick: string;
  readonly title: string;
}

// Chart.js knows only what has been registered. Each type that toDataset names, and the linear
// scale of both axes, has to be in this list before the first chart is made, or its constructor
// throws.
Chart.register(BarController, BarElement, LinearScale, PlainLine, SlotBars, ...PLUGINS);

/**
 * Shared by the canvases of the whole page: once one of them has drawn, no other needs a
 * rehearsal.
 */
let hasDrawn = false;

/**
 * Reads the style anew at each call, so a draw after a change of theme gets the new colors. A
 * property that isn't set gives an empty string.
 */
const token = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(`--ax-chart-${name}`);

/** One for each canvas, for as long as that lives. */
export class ChartCanvas {
  /**
   * Missing until the first draw. Later draws keep this instance and exchange its data and
   * options.
   */
  private chart?: Chart;
  /**
   * The plot drawn last, from which the cursor methods take positions and values. It has to change
   * together with the chart, or dots would stand beside their lines.
   */
  private plot?: Plot;

  constructor(private readonly canvas: HTMLCanvasElement) {}

  /**
   * Builds datasets and options completely before it touches the chart. The first call creates the
   * chart, each later one replaces its contents and brings the picture up to date exactly once.
   */
  draw(plot: Plot, wording: Wording, isDark: boolean): void {
    const look = { isDark, tick: token('tick'), title: token('title') };
    const data = { datasets: plot.datasets.map(dataset => toDataset(plot, dataset, wording, look)) };
    const options = toOptions(plot, wording, look);
    this.plot = plot;
    hasDrawn = true;
    if (this.chart) {
      // Has to be read before the resize below, which may change both. They serve to tell whether
      // it did.
      const { width, height } = this.canvas;
      // The library keeps a record for each time that it has ever drawn, a third of a megabyte for each day.
      Object.assign(this.chart, { data, options, _stacks: {} });
      // The legend has just taken its room. The library would notice only after a picture that is cut off.
      this.chart.resize();
      // An attached chart whose size changes updates itself within resize, with the new data
      // already in place. Updating it again would do the whole work twice; with an unchanged size,
      // or while detached, nothing has been drawn yet and update has to follow.
      const hasDrawnItself = this.chart.attached && (this.canvas.width !== width || this.canvas.height !== height);
      if (!hasDrawnItself) {
        this.chart.update();
      }
    } else {
      // A default of the library, so it has to be set before the chart is constructed and resolves
      // its fonts.
      Chart.defaults.font.family = getComputedStyle(document.documentElement).getPropertyValue('--ion-font-family');
      this.chart = new Chart(this.canvas, { type: 'line', data, options });
      // Nobody can read pixels: the browser tests, and whoever hunts a fault, find the chart here.
      Object.assign(this.canvas, { chart: this.chart });
    }
  }

  /** The first drawing takes several times as long as any later one: fonts are looked up, code is compiled. The wait for data is the time for it. */
  rehearse(wording: Wording): void {
    // Draws a sine over 96 quarters of an hour: 96 × 900,000 ms are 24 hours, the last point lying
    // at 23:45 h after the first. The chart made here stays, and the next draw goes the way of an
    // update.
    if (!hasDrawn) {
      const times = Array.from({ length: 96 }, (_, index) => index * 900_000);
      const datasets = [{ name: '', color: Colors.BLUE, data: times.map(Math.sin) }];
      this.draw({ ...DEFAULT_TIME_CHART_OPTIONS(), xAxis: { times, timeFormat: 'hour' }, datasets }, wording, false);
    }
  }

  /**
   * Snaps a pixel to the nearest position of the plot: pixel to x value, value to index, index
   * back to the exact pixel of that place. The x returned may therefore differ from the pixel
   * given. Null before the first draw and for a plot without positions.
   */
  getCursor(pixel: number): Cursor | null {
    const { chart, plot } = this;
    const positions = plot ? getPositions(plot) : [];
    if (!chart || !plot || positions.length === 0) {
      return null;
    }
    const index = getNearestIndex(positions, chart.scales['x'].getValueForPixel(pixel)!);
    // Bars get no dot, nor do hidden lines or gaps. A value of 0 does, as only null and undefined
    // count as gaps.
    const dots = plot.datasets
      .filter(({ type = plot.chartType, hidden, data }) => type === 'line' && !hidden && data[index] != null)
      .map(dataset => {
        // Each dataset is measured on its own y axis. Pixels grow downwards, so a lift is
        // subtracted: with a lift of 3, a value at pixel 120 gets its dot at 117.
        const y = chart.scales[axisOf(plot, dataset).yAxisId].getPixelForValue(dataset.data[index]!);
        return { dataset, y: y - (dataset.lift ?? 0) };
      });
    const { top, height } = chart.chartArea;
    return { index, x: chart.scales['x'].getPixelForValue(positions[index]), top, height, dots };
  }

  /**
   * Goes by way of the pixel, so that keyboard and pointer end in the same cursor. An index
   * outside the positions gives null. The comparison is with undefined because 0 is a valid
   * position.
   */
  getCursorAt(index: number): Cursor | null {
    const position = this.plot && getPositions(this.plot)[index];
    return position === undefined ? null : this.getCursor(this.chart!.scales['x'].getPixelForValue(position));
  }

  /**
   * Does nothing where no chart was ever drawn. The field keeps the destroyed chart, so draw must
   * not be called afterwards.
   */
  destroy(): void {
    this.chart?.destroy();
  }
}

/**
 * Translates one dataset for Chart.js. What both kinds share comes first, then the part for bars
 * or for lines, whose type picks the controller.
 */
function toDataset(plot: Plot, dataset: Dataset, { locale }: Wording, { isDark }: Look): ChartDataset {
  // The order matters: opacity looks at the type settled just before. In a bar chart a dataset
  // without a type is filled with 0.7, a line laid over it with 0.05.
  const { type = plot.chartType, lift = 0, hatching, opacity = type === 'bar' ? 0.7 : 0.05 } = dataset;
  const positions = getPositions(plot);
  // Lines, and bars in slots, are drawn by the controllers of plain-controllers, which get
  // positions and values as arrays of their own. For them data stays empty; only ordinary bars
  // need a point object for each value.
  const isPlain = type === 'line' || plot.hasSlots;
  const color = colorOf(dataset, isDark);
  // Chart.js draws a lower order on top of a higher one, so datasets without an order lie at the
  // back. Missing values become null, which leaves a gap.
  const common = {
    label: getLabel(plot, dataset, locale),
    ...({ positions, values: dataset.data } satisfies PlainValues),
    data: isPlain ? [] : positions.map((x, index) => ({ x, y: dataset.data[index] ?? null })),
    hidden: dataset.hidden ?? false,
    stack: dataset.stack,
    order: dataset.order ?? Number.MAX_VALUE,
    yAxisID: axisOf(plot, dataset).yAxisId,
    borderColor: color,
    backgroundColor: hatching === undefined ? rgbStringToRgba(dataset.fillColor ?? color, opacity) : hatch(color, hatching),
  };
  // A lifted line is drawn above its values, so the clipping area grows at the top by the same
  // lift. Without that, a line at the upper bound would be cut.
  const line = {
    type,
    lift,
    borderDash: dataset.borderDash ?? [],
    isFilled: !dataset.hideShadow,
    isStepped: isStepped(plot, dataset),
    // A line on the axis' bound keeps its whole thickness.
    clip: { left: LINE_WIDTH, top: LINE_WIDTH + lift, right: LINE_WIDTH, bottom: LINE_WIDTH },
  };
  // On a time axis a bar fills its whole share unless barShare says less; between categories a
  // tenth stays free.
  const bar = {
    type: isPlain ? SlotBars.id : 'bar',
    frameColor: dataset.frameColor,
    borderWidth: 2,
    barThickness: 'flex',
    maxBarThickness: 100,
    barPercentage: 'times' in plot.xAxis ? (plot.xAxis.barShare ?? 1) : 0.9,
  };
  return { ...common, ...(type === 'bar' ? bar : line) } as ChartDataset;
}

/**
 * With parsing off and normalized on, Chart.js takes the data as it comes: points have to be x and
 * y objects already, sorted and without duplicates. It listens to no events either; pointer and
 * keys reach the chart through the cursor methods.
 */
function toOptions(plot: Plot, wording: Wording, look: Look): ChartOptions {
  const { chartType, datasets, tooltip, yAxes } = plot;
  const toYScale = (axis: YAxis) => DEFAULT_Y_SCALE_OPTIONS(axis, wording.translate, chartType, datasets, true, tooltip.formatNumber);
  return {
    animation: false,
    maintainAspectRatio: false,
    parsing: false,
    normalized: true,
    events: [],
    layout: { padding: { top: TITLE_ROOM } },
    scales: {
      x: toXScale(plot, wording, look),
      ...Object.fromEntries(yAxes.map(axis => [axis.yAxisId, toYScale(axis)])),
    },
    plugins: toPluginOptions(plot, look) as object,
  };
}

/**
 * Of several visible datasets with boxes only the last one's are drawn. The label texts keep one
 * entry for each dataset, even an empty one, so that they can be matched by index.
 */
function toPluginOptions(plot: Plot, look: Look): PluginOptions {
  const boxed = plot.datasets.filter(({ boxes, hidden }) => boxes?.length && !hidden).at(-1);
  const labelsOf = ({ data, dataLabelUnit }: Dataset) => {
    const { display, formatter } = BAR_CHART_DATALABELS(dataLabelUnit);
    return display ? data.map(formatter) : [];
  };
  return {
    boxes: { color: boxed ? colorOf(boxed, look.isDark) : '', spans: boxed?.boxes ?? [] },
    dataLabels: { color: look.title, texts: plot.datasets.map(labelsOf) },
  };
}

/** Pixels that the name of a category needs in one line. */
const CATEGORY_WIDTH = 84;

/**
 * The label map links two callbacks: afterBuildTicks fills it, then the tick callback looks each
 * value up. Chart.js runs them in this order at every update.
 */
function toXScale(plot: Plot, { locale }: Wording, look: Look): ScaleOptions<'linear'> & { type: 'linear' } {
  let labels = new Map<unknown, string | string[]>();
  return {
    type: 'linear',
    ...getXRange(plot),
    stacked: !plot.hasSlots,
    offset: false,
    grid: { display: false, offset: false },
    border: { display: false },
    // Five categories on 400 pixels have 80 each, less than 84, so their names are broken into two
    // lines; on 500 pixels they have 100 and stay in one.
    afterBuildTicks(scale) {
      const ticks = getXTicks(plot, scale.maxWidth, locale);
      const isTight = 'categories' in plot.xAxis && scale.maxWidth / ticks.length < CATEGORY_WIDTH;
      labels = new Map(ticks.map(({ value, label }) => [value, isTight ? inTwoLines(label) : label]));
      scale.ticks = ticks;
    },
    ticks: { color: look.tick, autoSkip: false, maxRotation: 'times' in plot.xAxis ? 0 : 50, callback: value => labels.get(value) },
  };
}

export function DEFAULT_Y_SCALE_OPTIONS(
  axis: YAxis,
  translate: Translate,
  chartType: ChartType,
  datasets: readonly Dataset[],
  showYAxisTitle: boolean,
  formatNumber: Digits,
): ScaleOptions<'linear'> & { type: 'linear' } {
  // Bounds and step come from the datasets. Where they are undefined, the suggested bounds below
  // take over, and these only ever widen the axis: to 1, or to 3600 seconds on an axis of time.
  const { min, max, stepSize } = getScaleOptions(datasets, axis, chartType);
  const wording = { translate, locale: Language.numberLocale(), currencyLabel: '' };
  if (showYAxisTitle) {
    Chart.register(YAXIS_TITLE_POSITION(axis.yAxisId));
  }
  return {
    type: 'linear',
    axis: 'y',
    display: axis.unit !== YAxisType.LEVEL,
    position: axis.yAxisId === ChartAxis.LEFT ? 'left' : 'right',
    stacked: chartType === 'bar',
    min,
    max,
    suggestedMin: 0,
    suggestedMax: axis.unit === YAxisType.TIME ? 3600 : 1,
    grid: { display: axis.displayGrid ?? true, color: token('grid'), drawTicks: false },
    border: { display: false },
    title: { display: false, text: axis.customTitle ?? getYAxisTitle(axis.unit, translate, chartType), color: token('title') },
    ticks: {
      color: token('tick'),
      padding: TICK_PADDING,
      maxTicksLimit: NUMBER_OF_Y_AXIS_TICKS,
      stepSize,
      includeBounds: stepSize !== undefined,
      // The distance between the first two ticks goes along, so that the text can suit the step.
      // With a single tick it is NaN.
      callback: (value, _, [first, second]) =>
        getYTickText({ chartType, tooltip: { formatNumber } }, axis, Number(value), second?.value - first.value, wording),
    },
  };
}
