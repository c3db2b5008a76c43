import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { HistoryDataErrorComponent } from '@shared/components/history-data-error/history-data-error';
import type { JsonrpcResponseError } from '@shared/jsonrpc/base';
import { getCurrencyLabelByCurrency } from '@shared/type/currency';
import { Language } from '@shared/type/language';
import { ChartCanvas, type Cursor } from './canvas';
import { getLabel, getTooltip, type Wording } from './chart-texts';
import { setLabelVisible } from './label-visibility';
import { colorOf, type Dataset, type Plot, withAxes } from './plot';
import { strokesOf, tellApart } from './tell-apart';

export interface ChartState {
  /** Null while there is nothing to draw. */
  readonly plot: Plot | null;
  /** The least height of canvas and legend together, in pixels. */
  readonly height: number;
  readonly title?: string;
  /** For screen readers. By itself the title and the legend. */
  readonly description?: string;
  readonly isLoading?: boolean;
  readonly isOffline?: boolean;
  readonly error?: JsonrpcResponseError | null;
  /** Loads it once more, after a failure. */
  readonly retry?: () => void;
  /** The site's, for prices: "CHF". */
  readonly currency?: string | null;
}

/** The page around the chart is painted first. */
const REHEARSAL_DELAY_MS = 100;

/** There the figures stand in the legend: a box beside the finger would hide the curve. */
const PHONE = '(max-width: 576px), (max-height: 480px)';

/** The face of every chart: banner, canvas, tooltip and legend, or why there is nothing to see. */
@Component({
  selector: 'ax-chart-view',
  imports: [HistoryDataErrorComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './chart-view.html',
  styleUrl: './chart-view.css',
  host: {
    '(document:pointerup)': '$event.target !== element().nativeElement && cursor.set(null)',
    '(window:resize)': 'cursor.set(null)',
  },
})
export class ChartView {
  readonly state = input.required<ChartState>();

  protected readonly element = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly translate = inject(TranslateService);
  private readonly isDark = followTheme();
  protected readonly isPhone = followMedia(PHONE);
  private canvas?: ChartCanvas;

  private readonly given = computed(() => {
    const { plot } = this.state();
    if (!plot) {
      return null;
    }
    const complete = withAxes(plot);
    return { ...complete, datasets: tellApart(complete, this.isDark()) };
  });
  private readonly currency = computed(() => this.state().currency);
  protected readonly isLoading = computed(() => this.state().isLoading ?? false);
  /** Whether the user has hidden a label. Each load begins anew. */
  private readonly choices = linkedSignal<boolean, ReadonlyMap<string, boolean>>({
    source: this.isLoading,
    computation: (isLoading, former) => (isLoading && former ? former.value : new Map()),
  });
  private readonly wording = computed((): Wording => {
    // The separators of numbers change along with the language.
    this.translate.currentLang();
    return { translate: this.translate, locale: Language.numberLocale(), currencyLabel: getCurrencyLabelByCurrency(this.currency()) };
  });

  protected readonly plot = computed(() => {
    const plot = this.given();
    const isHidden = (dataset: Dataset) => this.choices().get(getLabel(plot!, dataset, this.wording().locale)) ?? dataset.hidden;
    return plot && { ...plot, datasets: plot.datasets.map(dataset => ({ ...dataset, hidden: isHidden(dataset) })) };
  });
  protected readonly hasValues = computed(() => {
    const plot = this.given();
    return plot?.mayBeEmpty || plot?.datasets.some(({ data }) => data.some(value => value != null));
  });

  /** The banner says it all. */
  protected readonly isFailed = computed(() => {
    const { error, isOffline } = this.state();
    return !this.isLoading() && !this.hasValues() && !!error?.error.message && !isOffline;
  });

  /** What stands in two stacks has one entry. */
  private readonly entries = computed(() => {
    const plot = this.plot();
    const entries = plot?.datasets.map(dataset => ({ dataset, label: getLabel(plot, dataset, this.wording().locale) })) ?? [];
    return entries.filter(
      ({ label, dataset: { data } }, index) => entries.findIndex(entry => entry.label === label && entry.dataset.data === data) === index,
    );
  });
  /** Each name with its total, or on a phone with the value at the finger. */
  protected readonly legend = computed(() => {
    const lines = this.isPhone() ? this.tooltip()?.lines : undefined;
    return this.entries().map(({ dataset, label }) => {
      const line = lines?.find(line => line.dataset === dataset);
      const figure = lines ? line?.value : label.slice(`${dataset.name}: `.length);
      return { dataset, label, name: line ? line.name : dataset.name, figure };
    });
  });
  protected readonly name = computed(
    () => this.state().description ?? [this.state().title, ...this.entries().map(({ label }) => label)].filter(Boolean).join(', '),
  );

  protected readonly cursor = linkedSignal<boolean, Cursor | null>({ source: this.isLoading, computation: () => null });
  protected readonly tooltip = computed(() => {
    const [plot, cursor] = [this.plot(), this.cursor()];
    return plot && cursor && getTooltip(plot, cursor.index, this.wording());
  });

  /** How many there are for the keyboard. What is still to come of a day has none. */
  protected readonly places = computed(() => {
    const plot = this.plot();
    const lengths = plot?.datasets.map(({ data }) => data.findLastIndex(value => value != null) + 1) ?? [];
    return plot?.tooltip.enabled === false ? 0 : Math.max(0, ...lengths);
  });
  /** The tooltip where the keyboard stands, to be read aloud. */
  protected readonly told = computed(() => {
    const plot = this.plot();
    const tooltip = plot && getTooltip(plot, this.cursor()?.index ?? 0, this.wording());
    const figures = tooltip && [tooltip.sum, ...tooltip.lines].map(line => line && `${line.name} ${line.value}`);
    return figures && [tooltip.title, ...figures].filter(Boolean).join(', ');
  });

  constructor() {
    afterRenderEffect(onCleanup => {
      const plot = this.plot();
      const canvas = (this.canvas ??= new ChartCanvas(this.element().nativeElement));
      if (plot) {
        canvas.draw(plot, this.wording(), this.isDark());
        // Values that came anew lie elsewhere.
        untracked(() => this.cursor.update(cursor => cursor && canvas.getCursor(cursor.x)));
      } else {
        const timer = setTimeout(() => canvas.rehearse(this.wording()), REHEARSAL_DELAY_MS);
        onCleanup(() => clearTimeout(timer));
      }
    });
    inject(DestroyRef).onDestroy(() => this.canvas?.destroy());
  }

  protected readonly strokesOf = strokesOf;

  protected colorOf(dataset: Dataset): string {
    return colorOf(dataset, this.isDark());
  }

  protected toggle(label: string, { name, hidden: wasHidden = false }: Dataset): void {
    setLabelVisible(name, wasHidden);
    this.choices.update(choices => new Map(choices).set(label, !wasHidden));
  }

  /** For who has no pointer: the arrow keys lead from value to value. */
  protected walk({ target }: Event): void {
    this.cursor.set(this.canvas?.getCursorAt((target as HTMLInputElement).valueAsNumber) ?? null);
  }

  protected point({ offsetX }: PointerEvent): void {
    this.cursor.set(this.canvas?.getCursor(offsetX) ?? null);
  }

  /** A finger has to leave before what lay beneath it can be read. */
  protected leave({ pointerType }: PointerEvent): void {
    if (pointerType !== 'touch') {
      this.cursor.set(null);
    }
  }
}

function followTheme() {
  const page = document.documentElement;
  const read = () => page.getAttribute('data-theme') === 'dark';
  const isDark = signal(read());
  const observer = new MutationObserver(() => isDark.set(read()));
  observer.observe(page, { attributeFilter: ['data-theme'] });
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  return isDark;
}

function followMedia(query: string) {
  const media = matchMedia(query);
  const matches = signal(media.matches);
  const follow = () => matches.set(media.matches);
  media.addEventListener('change', follow);
  inject(DestroyRef).onDestroy(() => media.removeEventListener('change', follow));
  return matches;
}
