/* What the library doesn't draw by itself. Each takes its content from the options under its id. */
import { Chart, type ChartType, type LinearScaleOptions, type Plugin, type Scale } from 'chart.js';
import { formatNumber } from '@shared/format/format-number';
import { ChartAxis } from '@shared/type/chart-axis';
import { Language } from '@shared/type/language';
import type { Value } from '@shared/type/value';
import { rgbStringToRgba } from '@shared/utils/color-utils';
import type { Dataset } from './plot';

export interface PluginOptions {
  boxes: { color: string; spans: NonNullable<Dataset['boxes']> };
  /** By dataset and place. */
  dataLabels: { color: string; texts: (readonly string[])[] };
}

/** Above the axes, in pixels. */
export const TITLE_ROOM = 35;
export const TICK_PADDING = 5;

/** The title of a y axis stands above its figures. Registered once, it serves all charts that have an axis of this name. */
export function YAXIS_TITLE_POSITION(axisId: ChartAxis): Plugin {
  return {
    id: axisId,
    afterDraw({ ctx, scales, width }) {
      const scale = scales[axisId] as Scale<LinearScaleOptions> | undefined;
      if (!scale?.width) {
        return;
      }
      const { text, color } = scale.options.title;
      ctx.save();
      Object.assign(ctx, { font: `700 12px ${Chart.defaults.font.family}`, fillStyle: color, textAlign: 'left' });
      const textWidth = ctx.measureText(String(text)).width;
      const x = axisId === ChartAxis.LEFT ? scale.right - TICK_PADDING - textWidth : scale.left + TICK_PADDING;
      ctx.fillText(String(text), Math.max(0, Math.min(x, width - textWidth)), TITLE_ROOM / 2);
      ctx.restore();
    },
  };
}

const BOXES: Plugin<ChartType, PluginOptions['boxes']> = {
  id: 'boxes',
  beforeDatasetsDraw({ ctx, scales, chartArea: { top, height } }, _, { color, spans }) {
    ctx.save();
    for (const { from, to } of spans) {
      const [left, right] = [from, to].map(time => scales['x'].getPixelForValue(time));
      Object.assign(ctx, { fillStyle: rgbStringToRgba(color, 0.12), strokeStyle: color, lineWidth: 1 });
      ctx.fillRect(left, top, right - left, height);
      ctx.strokeRect(left, top, right - left, height);
    }
    ctx.restore();
  },
};

/** Each bar's value above it. */
const DATA_LABELS: Plugin<ChartType, PluginOptions['dataLabels']> = {
  id: 'dataLabels',
  afterDatasetDraw({ ctx, chartArea }, { index, meta }, { color, texts }) {
    ctx.save();
    Object.assign(ctx, { font: `12px ${Chart.defaults.font.family}`, fillStyle: color, textAlign: 'center', textBaseline: 'bottom' });
    const isTight = texts[index].some(text => ctx.measureText(text).width + 6 > chartArea.width / meta.data.length);
    texts[index].slice(0, meta.data.length).forEach((text, place) => {
      const { x, y, base } = meta.data[place].getProps(['x', 'y', 'base']) as Record<string, number>;
      (isTight ? inTwoLines(text) : [text]).reverse().forEach((line, above) => ctx.fillText(line, x, Math.min(y, base) - 3 - 13 * above));
    });
    ctx.restore();
  },
};

export const PLUGINS = [BOXES, DATA_LABELS] as Plugin[];

/** The last word, a unit mostly, goes below. */
export function inTwoLines(text: string): string[] {
  return text.split(/\s(?=\S+$)/);
}

/** What stands above a bar: its figure without decimals, and the unit. */
export function BAR_CHART_DATALABELS(unit: string | undefined, display = unit !== undefined) {
  const formatter = (value: Value) => (value == null ? '' : `${formatNumber(value, '1.0-0', Language.numberLocale())}\u00a0${unit}`);
  return { display, formatter };
}

/** Points that appear under the pointer. For lines that the library draws by itself. */
export function HOVER_ENHANCE({ backgroundColor, borderColor }: { backgroundColor: string; borderColor: string }) {
  return {
    pointStyle: 'circle',
    pointRadius: 0,
    pointHoverRadius: 2,
    pointHoverBorderWidth: 5,
    pointHoverBackgroundColor: backgroundColor,
    pointHoverBorderColor: borderColor,
  } as const;
}

/** For a canvas without markup that could say so. */
export function DEFAULT_EMPTY_SCREEN(text: string): Plugin {
  return {
    id: 'empty_chart',
    beforeDraw({ ctx, width, height }) {
      ctx.save();
      Object.assign(ctx, { font: '1.5em serif', fillStyle: 'grey', textAlign: 'center', textBaseline: 'middle' });
      ctx.fillText(text, width / 2, height / 2, width);
      ctx.restore();
    },
  };
}
