import { type EdgeRpcNotification, excerptOf } from '@shared/jsonrpc/base';
import { CurrentDataNotification, SystemLogNotification } from '@shared/jsonrpc/edge';
import { isRecord } from '@shared/utils/records';

/** Throws if what a site tells hasn't the form on which the screens rely. A configuration is checked when it is read. */
export function checkEdgeNotification(notification: unknown): EdgeRpcNotification {
  const { edgeId, payload } = isRecord(notification) ? notification : ({} as Record<string, unknown>);
  if (typeof edgeId !== 'string' || !isRecord(payload) || !areParamsValid(payload)) {
    throw new Error(`Invalid notification of a site: ${excerptOf(notification)}`);
  }
  return notification as EdgeRpcNotification;
}

function areParamsValid({ method, params }: Record<string, unknown>): boolean {
  switch (method) {
    case CurrentDataNotification.METHOD:
      return isRecord(params);
    case SystemLogNotification.METHOD:
      return isRecord(params) && isRecord(params['line']);
    default:
      return true;
  }
}
