import { auditTime, buffer, connect, filter, Observable, takeUntil } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { SystemLogLine } from '@shared/jsonrpc/edge';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';

// A site in trouble writes a hundred lines a second. They are drawn a few times a second.
const BATCH_MS = 200;

/** The page and the debug panel may read at the same time, but the site knows only on and off. */
const readers = new WeakMap<Edge, number>();

/**
 * The lines of a site's log as they come, oldest first, until `end`. What came shortly before that is still told: on a device those are the
 * last words before a crash.
 */
export function readLog(edge: Edge, websocket: Websocket, end: Observable<void>): Observable<SystemLogLine[]> {
  const count = (step: number) => readers.set(edge, (readers.get(edge) ?? 0) + step).get(edge);
  const warn = (failure: unknown) => console.warn('The system log was not switched', redact(failure));
  return new Observable<SystemLogLine>(subscriber => {
    count(1);
    edge.subscribeSystemLog(websocket).catch(warn);
    subscriber.add(edge.systemLog.subscribe(subscriber));
    return () => {
      if (count(-1) === 0) {
        edge.unsubscribeSystemLog(websocket).catch(warn);
      }
    };
  }).pipe(
    takeUntil(end),
    connect(lines => lines.pipe(buffer(lines.pipe(auditTime(BATCH_MS))))),
    filter(lines => lines.length > 0),
  );
}
