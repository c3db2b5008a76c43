interface Wanted {
  /** A plain CSS selector, and a regular expression for the element's text. */
  readonly shows: string;
  readonly text: string;
}

declare global {
  var seen: {
    askedAt: number;
    shownAt: number;
    lags: number[];
    tasks: { at: number; ms: number }[];
    watchFor(wanted: Wanted): void;
  };
}

/** Runs in the page: notes when what is wanted is painted, the long tasks, and how long each message takes to the screen. */
export function probe(first: Wanted): void {
  const afterPaint = (done: () => void) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = done;
      port2.postMessage(0);
    });
  const watchFor = ({ shows, text }: Wanted) => {
    Object.assign(seen, { askedAt: performance.now(), shownAt: 0 });
    const pattern = new RegExp(text);
    const isShown = (element: Element) => pattern.test(element.textContent ?? '') && element.checkVisibility({ opacityProperty: true });
    const look = () => {
      if ([...document.querySelectorAll(shows)].some(isShown)) {
        // This frame is still to be painted: a message that is posted now is handled after that.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => (seen.shownAt = performance.now());
        port2.postMessage(0);
      } else {
        requestAnimationFrame(look);
      }
    };
    requestAnimationFrame(look);
  };
  globalThis.seen = { askedAt: 0, shownAt: 0, lags: [], tasks: [], watchFor };
  watchFor(first);

  for (const input of ['pointerup', 'keydown', 'input']) {
    addEventListener(input, ({ timeStamp }) => seen.shownAt || (seen.askedAt = timeStamp), true);
  }
  new PerformanceObserver(list =>
    seen.tasks.push(...list.getEntries().map(({ startTime, duration }) => ({ at: startTime, ms: duration }))),
  ).observe({ type: 'longtask', buffered: true });

  let arrivedAt = 0;
  new MutationObserver(() => {
    const since = arrivedAt;
    if (since) {
      arrivedAt = 0;
      afterPaint(() => seen.lags.push(performance.now() - since));
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string | URL) {
      super(url);
      this.addEventListener('message', () => (arrivedAt = seen.shownAt && performance.now()));
    }
  };
}

/** Runs in the page. The test tool's own clock would replace timers and frames too, and with them what is being measured. */
export function shiftDate(shiftMs: number): void {
  const { now } = Date;
  Date.now = () => now() + shiftMs;
  globalThis.Date = new Proxy(Date, {
    construct: (date, args, made) => Reflect.construct(date, args.length > 0 ? args : [Date.now()], made),
  });
}
