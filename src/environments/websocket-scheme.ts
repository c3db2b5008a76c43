/** A page that came encrypted may only open encrypted connections. */
export function getWebsocketScheme(): 'wss://' | 'ws://' {
  return globalThis.location?.protocol === 'https:' ? 'wss://' : 'ws://';
}
