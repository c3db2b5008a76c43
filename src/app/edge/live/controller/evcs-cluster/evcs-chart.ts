import { afterRenderEffect, Component, computed, DestroyRef, type ElementRef, inject, input, viewChild } from '@angular/core';
import { BarController, BarElement, CategoryScale, Chart, Legend, LinearScale, Tooltip } from 'chart.js';
import { Language } from '@shared/type/language';
import type { Value } from '@shared/type/value';
import { divideSafely } from '@shared/utils/arithmetic';
import { changeOpacityFromRGBA } from '@shared/utils/color-utils';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';

export interface Bar {
  readonly name: string;
  /** W */
  readonly power: Value;
}

/** Charging stations side by side, each a bar of its power. */
@Component({
  selector: 'ax-evcs-chart',
  template: `<canvas #canvas role="img" [attr.aria-label]="summary()"></canvas>`,
  styles: ':host { display: block; position: relative; height: 100% }',
})
export class EvcsChartComponent {
  readonly bars = input.required<readonly Bar[]>();

  protected readonly summary = computed(() => this.bars().map(textOf).join(', '));
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: ReturnType<typeof createChart>;

  constructor() {
    afterRenderEffect(() => {
      const bars = this.bars();
      this.chart ??= createChart(this.canvas().nativeElement);
      const { datasets } = this.chart.data;
      const color = colorOf('consumption');
      bars.forEach(({ name, power }, index) => {
        // A new record in place of the old one would let its bar grow from the ground again.
        const dataset = (datasets[index] ??= { data: [] });
        dataset.label = name;
        dataset.data = [divideSafely(power, 1000)];
        dataset.borderColor = color;
        dataset.backgroundColor = changeOpacityFromRGBA(color, 1 - (0.85 * index) / bars.length);
      });
      this.chart.update();
    });
    inject(DestroyRef).onDestroy(() => this.chart?.destroy());
  }
}

function textOf({ name, power }: Bar): string {
  return `${name}: ${CONVERT_WATT_TO_KILOWATT(power)}`;
}

function colorOf(name: string): string {
  return getComputedStyle(document.documentElement).getPropertyValue(`--ax-chart-${name}`);
}

function createChart(canvas: HTMLCanvasElement) {
  Chart.register(BarController, BarElement, CategoryScale, Legend, LinearScale, Tooltip);
  const ticks = { color: colorOf('tick') };
  return new Chart<'bar', Value[]>(canvas, {
    type: 'bar',
    data: { labels: ['Ladeleistung'], datasets: [] },
    options: {
      animation: false,
      font: { family: getComputedStyle(canvas).fontFamily },
      locale: Language.numberLocale(),
      maintainAspectRatio: false,
      datasets: { bar: { borderWidth: 2, borderRadius: 6, maxBarThickness: 80 } },
      scales: {
        x: { ticks, grid: { display: false } },
        y: {
          ticks,
          border: { display: false },
          grid: { color: colorOf('grid') },
          title: { display: true, text: 'kW', color: ticks.color },
          beginAtZero: true,
        },
      },
      plugins: {
        legend: { position: 'bottom', labels: { color: colorOf('title'), useBorderRadius: true, borderRadius: 4, boxWidth: 14 } },
        tooltip: { callbacks: { label: ({ dataset, raw }) => textOf({ name: dataset.label!, power: (raw as number) * 1000 }) } },
      },
    },
  });
}
