import { booleanAttribute, computed, Directive, input, type OnChanges, signal } from '@angular/core';
import { AbstractWidget } from '@shared/components/widget/abstract-widget';
import { JsonrpcResponseError } from '@shared/jsonrpc/base';
import type { Beat } from '@shared/open-site/beat';
import { Question } from '@shared/open-site/question';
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

/** A chart says what it loads and what it draws of that. The base says when: as a `Question` does, and at each change of an input. */
@Directive()
export abstract class AbstractChart<Answer> extends AbstractWidget implements OnChanges {
  /** The component that the chart is about. */
  readonly componentId = input<string>();
  readonly chartTitle = input('');
  /** Makes it as high as the page. */
  readonly isOnlyChart = input(false, { transform: booleanAttribute });

  protected readonly translate = this.service.translate;
  protected readonly component = computed(() => (this.isInitialized() ? this.config.getComponent(this.componentId() ?? '') : undefined));
  /** An answer without anything in it. */
  protected readonly errorResponse = signal<JsonrpcResponseError | null>(null);

  private readonly wanted = signal(0);
  private readonly question = new Question(load => this.load(load), {
    topic: () => (this.isInitialized() && this.service.currentEdge() === this.edge ? this.wanted() : undefined),
    isCurrent: (loadedAt, beat) => !this.errorResponse() && this.isCurrent(loadedAt, beat),
  });

  protected readonly plot = computed(() => {
    const answer = this.question.lastFailure() === undefined && this.question.value();
    return answer ? this.toPlot(answer) : null;
  });

  protected readonly state = computed((): ChartState => {
    const isOffline = this.service.currentEdge()?.isOnline === false;
    return {
      plot: this.plot(),
      height: this.getChartHeight(),
      title: this.chartTitle(),
      // A site that is offline sends no configuration to wait for.
      isLoading: this.question.isRunning() && (this.isInitialized() || !isOffline),
      isOffline,
      error: this.toError(this.question.lastFailure()) ?? this.errorResponse(),
      retry: () => this.retry(),
      currency: this.isInitialized() ? this.config.currency : null,
    };
  });

  constructor() {
    super();
    void this.connect();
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

  /** Null shows "no data". A refusal that it lets through shows the banner too. `load` is aborted when its answer no longer counts. */
  protected abstract loadChart(load: AbortSignal): Promise<Answer | null>;

  /** Whether what was loaded then is still right. */
  protected isCurrent(_loadedAt: Date, _beat: Beat): boolean {
    return false;
  }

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

  private async load(load: AbortSignal): Promise<Answer | null> {
    const former = this.errorResponse();
    try {
      const answer = await this.loadChart(load);
      // What stood there stays until it is sure that there is something now.
      this.errorResponse.update(latest => (latest === former ? null : latest));
      return answer;
    } catch (failure) {
      if (!load.aborted && !(failure instanceof JsonrpcResponseError)) {
        this.service.handleError(failure);
      }
      throw failure;
    }
  }

  private toError(failure: unknown): JsonrpcResponseError | undefined {
    return failure === undefined || failure instanceof JsonrpcResponseError
      ? failure
      : new JsonrpcResponseError('', { code: 0, message: String(failure) });
  }
}
