/*
 * Takes in what comes unasked, checks its form and calls the handler of the site it is about.
 * `receive` is the way in, and `handOn` finds the `Edge` and chooses the handler by the inner
 * method. What is about an unknown site goes to `quickStart`, and each emission of `metadata`
 * takes it out and sends it through `handOn` again.
 */
import { type EdgeRpcNotification, EdgeRpcRequest, type JsonrpcNotification } from '@shared/jsonrpc/base';
import { CurrentDataNotification, EdgeConfigNotification, SystemLogNotification } from '@shared/jsonrpc/edge';
import type { Service } from '@shared/service/service';
import { checkEdgeNotification } from './check-notification';
import type { QuickStart } from './quick-start';
import { redact } from './redact';
import type { Websocket } from './websocket';
import { log } from './log';

/** Hands on what the sites tell unasked, each to its `Edge`. */
export class EdgeNotifications {
  /**
   * `takeNotifications` empties the list before the first one is handed on, so one that is kept
   * again waits for the next emission instead of going round in this one.
   */
  constructor(
    private readonly websocket: Websocket,
    private readonly service: Service,
    private readonly quickStart: QuickStart,
    guarded: (handle: () => void) => void,
  ) {
    // More sites may have become known. What is about others goes on waiting.
    service.metadata.subscribe(() => quickStart.takeNotifications().forEach(early => guarded(() => this.handOn(early))));
  }

  receive(message: JsonrpcNotification): void {
    if (message.method !== EdgeRpcRequest.METHOD) {
      log('Notification', message, message.params);
      console.warn('Unhandled Notification: ', redact(message));
      return;
    }
    const notification = checkEdgeNotification(message.params);
    log('Notification', message, notification);
    // Comes before `handOn`, so that nothing started there is given an answer that arrived before
    // this configuration.
    if (notification.payload.method === EdgeConfigNotification.METHOD) {
      this.quickStart.forgetAnswersOfEdge();
    }
    this.handOn(notification);
  }

  private handOn(notification: EdgeRpcNotification): void {
    const { edgeId, payload } = notification;
    // After a reconnect, the open site speaks before its record has come anew.
    const openEdge = this.service.currentEdge();
    const edge = this.service.metadata.value?.edges[edgeId] ?? (openEdge?.id === edgeId ? openEdge : undefined);
    // Once the quick start has ended, `keepNotification` keeps nothing and the notification is
    // dropped.
    if (!edge) {
      this.quickStart.keepNotification(notification);
      return;
    }
    // Read before `noticeLife`, to tell how this notification found the site. A configuration that
    // finds it offline causes no refresh and no `possibleRestarts`.
    const wasOnline = edge.isOnline;
    edge.noticeLife(this.websocket);
    switch (payload.method) {
      case EdgeConfigNotification.METHOD:
        if (wasOnline) {
          edge.refreshAfterRestart(this.websocket);
        }
        edge.handleEdgeConfigNotification(payload as never);
        if (wasOnline) {
          edge.possibleRestarts.next();
        }
        break;
      case CurrentDataNotification.METHOD:
        edge.handleCurrentDataNotification(payload as never);
        break;
      case SystemLogNotification.METHOD:
        edge.handleSystemLogNotification(payload as never);
    }
  }
}
