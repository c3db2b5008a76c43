import { booleanAttribute, computed, Directive, effect, input, type OnChanges, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractWidget } from '@shared/components/widget/abstract-widget';
import { JsonrpcResponseError } from '@shared/jsonrpc/base';
import type { ChartState } from './chart-view';
import type { Plot } from './plot';

export { ChartView } from './chart-view';

/** The template of every chart, with `imports: [ChartView]`. */
export const CHART_TEMPLATE = '<ax-chart-view [state]="state()" />';

/** What a page's head, period and foot take, in pixels. */
const FRAME_HEIGHT = 215;
/** A phone that is held sideways is lower than this. Its charts have all but the head. */
const SIDEWAYS_HEIGHT = 480;
const HEAD_HEIGHT = 64;

/**
 * A chart says what it loads and what it draws of that. The base says when: at first, at each change of an input, and when the connection
 * is back after a failure. Only the latest load counts.
 */
@Directive()
export abstract class AbstractChart<Answer> extends AbstractWidget implements OnChanges {
  /** The component that the chart is about. */
  readonly componentId = input<string>();
  readonly chartTitle = input('');
  /** Makes it as high as the page. */
  readonly isOnlyChart = input(false, { transform: booleanAttribute });

  protected readonly translate = this.service.translate;
  protected readonly component = computed(() => (this.isInitialized() ? this.config.getComponent(this.componentId() ?? '') : undefined));
  protected readonly errorResponse = signal<JsonrpcResponseError | null>(null);

  private readonly answer = signal<Answer | null>(null);
  private readonly isLoading = signal(true);
  private readonly wanted = signal(0);
  private started?: number;
  private load?: AbortController;

  protected readonly plot = computed(() => {
    const answer = this.answer();
    return answer === null ? null : this.toPlot(answer);
  });

  protected readonly state = computed((): ChartState => {
    const isOffline = this.service.currentEdge()?.isOnline === false;
    return {
      plot: this.plot(),
      height: this.getChartHeight(),
      title: this.chartTitle(),
      // A site that is offline sends no configuration to wait for.
      isLoading: this.isLoading() && (this.isInitialized() || !isOffline),
      isOffline,
      error: this.errorResponse(),
      retry: () => this.retry(),
      currency: this.isInitialized() ? this.config.currency : null,
    };
  });

  constructor() {
    super();
    void this.connect().then(() =>
      this.edge?.possibleRestarts.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.isLoading() && this.updateChart()),
    );
    // It rests while its page is kept out of sight, and catches up at the return.
    effect(() => {
      const wanted = this.wanted();
      if (this.isInitialized() && this.service.currentEdge() === this.edge) {
        const isReachable = this.edge.isOnline && this.service.websocket.status === 'online';
        if (wanted !== this.started || (isReachable && untracked(this.errorResponse))) {
          this.started = wanted;
          untracked(() => void this.start());
        }
      }
    });
    this.destroyRef.onDestroy(() => this.load?.abort());
  }

  ngOnChanges(): void {
    this.updateChart();
  }

  updateChart(): void {
    this.wanted.update(count => count + 1);
  }

  /** After a failure. */
  protected retry(): void {
    this.updateChart();
  }

  /** Null shows "no data". A refusal that it lets through shows the banner too. `load` is aborted when a newer one begins. */
  protected abstract loadChart(load: AbortSignal): Promise<Answer | null>;

  /** Runs again when a signal that it reads changes: the language, the configuration, an input. */
  protected abstract toPlot(answer: Answer): Plot | null;

  /** In pixels, with the legend. */
  protected getChartHeight(): number {
    const height = this.service.deviceHeight();
    if (this.isOnlyChart() && height <= SIDEWAYS_HEIGHT) {
      return height - HEAD_HEIGHT;
    }
    return this.isOnlyChart() ? Math.min(height / 1.3, height - FRAME_HEIGHT) : (height * 9) / 21;
  }

  protected override ownId(): string | undefined {
    return this.componentId();
  }

  private async start(): Promise<void> {
    this.load?.abort();
    const { signal: load } = (this.load = new AbortController());
    this.isLoading.set(true);
    this.errorResponse.set(null);
    let answer: Answer | null = null;
    try {
      answer = await this.loadChart(load);
    } catch (failure) {
      if (!load.aborted) {
        this.fail(failure);
      }
    }
    if (!load.aborted) {
      this.answer.set(answer);
      this.isLoading.set(false);
    }
  }

  private fail(failure: unknown): void {
    if (failure instanceof JsonrpcResponseError) {
      this.errorResponse.set(failure);
    } else {
      this.errorResponse.set(new JsonrpcResponseError('', { code: 0, message: String(failure) }));
      this.service.handleError(failure);
    }
  }
}
