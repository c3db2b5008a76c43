/*
 * Drives EdgePages against a pretended backend of 45 sites, to check which pages it asks for and
 * how it copes with late, failed or outdated answers. Each question lands in the asked array in
 * the order it was put and stays open until a test calls its answer() or fail(). Fake timers
 * replace the real waits. EDGES is shared by the tests, while asked and pages are new for each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Edge } from '@shared/edge/edge';
import type { GetEdgesRequest } from '@shared/jsonrpc/backend';
import { FIRST_PAGE_OF_EDGES } from '@shared/connection/first-questions';
import { EdgePages } from './edge-pages';

/**
 * With 20 sites to a page, this makes pages of 20, 20 and 5.
 */
const EDGES = Array.from({ length: 45 }, (_, index) => ({ id: `edge${index}` }) as Edge);

let asked: { params: GetEdgesRequest['params']; answer(): Promise<unknown>; fail(): Promise<unknown> }[];
let pages: EdgePages;

beforeEach(() => {
  vi.useFakeTimers();
  asked = [];
  pages = new EdgePages(({ params }) => {
    // Without a query, 'edge' is searched for, which each id contains, so all sites are found.
    const { page, limit, query = 'edge' } = params;
    return new Promise((resolve, reject) => {
      // The result is fixed when the question is put, not when it is answered. Page 1 with a limit
      // of 20 takes the places 20 to 39.
      const found = EDGES.filter(({ id }) => id.includes(query)).slice(page * limit!, (page + 1) * limit!);
      // Advancing by 0 ms lets the promise callbacks run, so the result has been taken in once the
      // test has awaited this.
      const settle = (how: () => void) => (how(), vi.advanceTimersByTimeAsync(0));
      asked.push({ params, answer: () => settle(() => resolve(found)), fail: () => settle(() => reject(new Error('refused'))) });
    });
  });
});

afterEach(() => vi.useRealTimers());

/**
 * A page isn't asked for at once; the 200 ms let that wait pass.
 */
async function scrollToTheEnd() {
  pages.loadNextPage();
  await vi.advanceTimersByTimeAsync(200);
}

test('45 sites come in three pages, even if the second one fails at first', async () => {
  pages.restart();
  // Word for word what the page has asked before the client started.
  expect(JSON.stringify(asked[0].params)).toBe(JSON.stringify(FIRST_PAGE_OF_EDGES));
  await asked[0].answer();

  await scrollToTheEnd();
  await asked[1].fail();
  expect([pages.hasFailed(), pages.edges().length]).toEqual([true, 20]);
  // Nobody scrolls here: the failed page is asked for again by itself within this time, which is
  // why asked[2] exists.
  await vi.advanceTimersByTimeAsync(3000);
  await asked[2].answer();
  expect([pages.hasFailed(), pages.edges().length]).toEqual([false, 40]);

  await scrollToTheEnd();
  await asked[3].answer();
  expect(pages.edges()).toEqual(EDGES);

  // The third page has brought the last 5 sites, so scrolling on must not ask for a fourth.
  await scrollToTheEnd();
  expect(asked.map(({ params }) => params.page)).toEqual([0, 1, 1, 2]);
});

test('a search supersedes the page that was to come, and an answer that is still under way', async () => {
  pages.restart();
  await asked[0].answer();
  // No time passes before the search, so page 1 is never asked for.
  pages.loadNextPage();
  pages.search('edge3');
  await vi.advanceTimersByTimeAsync(200);
  pages.search('edge4');
  expect(asked.map(({ params }) => [params.page, params.query])).toEqual([
    [0, undefined],
    [0, 'edge3'],
    [0, 'edge4'],
  ]);
  // The newer answer arrives first, and the outdated one behind it must not overwrite it.
  await asked[2].answer();
  await asked[1].answer();
  expect(pages.edges().map(({ id }) => id)).toEqual(['edge4', 'edge40', 'edge41', 'edge42', 'edge43', 'edge44']);
});

test('what is shown stays until all of it has come anew, and a search meanwhile counts more', async () => {
  pages.restart();
  await asked[0].answer();
  await scrollToTheEnd();
  await asked[1].answer();
  const shown = pages.edges();

  // Without edge0 the others move up by one place, so the refreshed 40 sites are edge1 to edge40.
  const gone = EDGES.shift()!;
  void pages.refresh();
  // The second page answers before the first. Until both are there, the old list stays, so old and
  // new sites never mix.
  await asked[3].answer();
  expect([pages.edges(), pages.isLoading()]).toEqual([shown, false]);
  await asked[2].answer();
  expect(pages.edges()).toEqual(EDGES.slice(0, 40));
  EDGES.unshift(gone);

  void pages.refresh();
  pages.search('edge44');
  // This answers the refresh's questions as well as the search's, yet only the search's single hit
  // may remain.
  for (const { answer } of asked.slice(4)) {
    await answer();
  }
  expect(pages.edges().map(({ id }) => id)).toEqual(['edge44']);
});
