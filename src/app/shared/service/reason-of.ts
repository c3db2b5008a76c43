import { isUnanswered, messageOf } from '@shared/jsonrpc/base';
import type { Service } from './service';

/** The sentence for the user, whatever a request failed with. What the other side has answered stands as it is. */
export function reasonOf(failure: unknown, { translate, websocket }: Pick<Service, 'translate' | 'websocket'>): string {
  if (!isUnanswered(failure)) {
    return messageOf(failure);
  }
  return translate.instant(websocket.status === 'failed' ? 'General.CONNECTION_ENDED' : 'General.NO_CONNECTION');
}
