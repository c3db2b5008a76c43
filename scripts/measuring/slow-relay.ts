import { connect, createServer, type Socket } from 'node:net';

/**
 * Chromium delays requests, but not what a page sends over an open WebSocket. Through this relay those messages take their time too;
 * otherwise a client that asks ten questions one after the other would get the answers for nothing.
 */
export async function startSlowRelay(port: number, latencyMs: number): Promise<number> {
  const server = createServer(page => {
    const peer = connect(port, '127.0.0.1');
    let isWebSocket = false;
    page.on('data', data => {
      if (isWebSocket) {
        setTimeout(() => peer.writable && peer.write(data), latencyMs);
      } else {
        peer.write(data);
        isWebSocket = /^upgrade: *websocket/im.test(data.toString('latin1'));
      }
    });
    peer.pipe(page);
    closeTogether(page, peer);
    closeTogether(peer, page);
  });
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  server.unref();
  return (server.address() as { port: number }).port;
}

function closeTogether(one: Socket, other: Socket): void {
  one
    .setNoDelay()
    .on('error', () => other.destroy())
    .on('close', () => other.destroy());
}
