import { computed, signal } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import { type EdgeFilters, GetEdgesRequest } from '@shared/jsonrpc/backend';
import { FIRST_PAGE_OF_EDGES } from '@shared/connection/first-questions';
import { redact } from '@shared/connection/redact';

const { limit: EDGES_PER_PAGE } = FIRST_PAGE_OF_EDGES;

// Whoever reaches the end of the list in passing asks for nothing.
const SCROLL_DELAY_MS = 200;
const RETRY_DELAY_MS = 3000;

/** The user's sites as far as they have been loaded: page by page, all of them or those that match a search. */
export class EdgePages {
  readonly edges = signal<readonly Edge[]>([]);
  /** From the start: before the first page has come, the end of the list is in view, and would ask for the second. */
  readonly isLoading = signal(true);
  /** The next page could not be loaded. It is asked for again. */
  readonly hasFailed = signal(false);
  readonly isComplete = signal(false);

  private readonly query = signal('');
  private readonly filters = signal<EdgeFilters>({});
  /** Without a search, a complete list holds every site of the user. */
  readonly isSearch = computed(() => this.query() !== '' || Object.keys(this.filters()).length > 0);

  private page = 0;
  private delay?: ReturnType<typeof setTimeout>;
  /** Only its answer counts. */
  private latestRequest: GetEdgesRequest | null = null;

  constructor(private readonly getEdges: (request: GetEdgesRequest) => Promise<(Edge | null)[]>) {}

  search(query: string): void {
    this.query.set(query);
    this.restart();
  }

  filter(filters: EdgeFilters): void {
    this.filters.set(filters);
    this.restart();
  }

  restart(): void {
    this.stop();
    this.edges.set([]);
    this.isComplete.set(false);
    this.page = 0;
    void this.loadPage();
  }

  /** Asks again for all that has been loaded, which stays until then. What is still on its way, or was when the list was left, is awaited anew. */
  async refresh(): Promise<void> {
    if (this.isLoading()) {
      return this.loadPage();
    }
    const { latestRequest } = this;
    const requests = Array.from({ length: this.page }, (_, page) => this.getEdges(this.requestOf(page)));
    try {
      const pages = await Promise.all(requests);
      if (this.latestRequest === latestRequest) {
        this.edges.set(known(pages.flat()));
        this.isComplete.set(pages.at(-1)!.length < EDGES_PER_PAGE);
      }
    } catch (failure) {
      console.warn('Unable to refresh the sites', redact(failure));
    }
  }

  /** Whatever is still under way changes nothing any more. */
  stop(): void {
    clearTimeout(this.delay);
    this.latestRequest = null;
    this.hasFailed.set(false);
  }

  loadNextPage(): void {
    if (!this.isLoading() && !this.isComplete()) {
      this.loadAfter(SCROLL_DELAY_MS);
    }
  }

  private loadAfter(delay: number): void {
    this.isLoading.set(true);
    this.delay = setTimeout(() => void this.loadPage(), delay);
  }

  private async loadPage(): Promise<void> {
    clearTimeout(this.delay);
    this.isLoading.set(true);
    const request = this.requestOf(this.page);
    this.latestRequest = request;
    try {
      const edges = await this.getEdges(request);
      if (request === this.latestRequest) {
        this.append(edges);
      }
    } catch (failure) {
      if (request === this.latestRequest) {
        console.warn('Unable to load a page of sites', redact(failure));
        this.hasFailed.set(true);
        this.loadAfter(RETRY_DELAY_MS);
      }
    }
  }

  private requestOf(page: number): GetEdgesRequest {
    const query = this.query();
    return new GetEdgesRequest({ page, ...(query && { query }), limit: EDGES_PER_PAGE, searchParams: this.filters() });
  }

  private append(edges: readonly (Edge | null)[]): void {
    this.edges.update(former => known([...former, ...edges]));
    this.page++;
    this.isComplete.set(edges.length < EDGES_PER_PAGE);
    this.isLoading.set(false);
    this.hasFailed.set(false);
  }
}

/** A site that was added meanwhile moves the others, so that one of them may come twice. */
function known(edges: readonly (Edge | null)[]): Edge[] {
  return [...new Set(edges)].filter(edge => edge !== null);
}
