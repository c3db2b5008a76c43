/*
 * Answers requests from the folder of the built client. The disk is read again for every request,
 * so a new build shows without a restart. An address that is no file there gets index.html, which
 * leaves the page to the client, or 404 if it looks like a missing asset.
 */
import { existsSync, readFileSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
};

const PRECOMPRESSED = { br: '.br', gzip: '.gz' };

// The build writes a hash of the content into the names of scripts, styles and fonts.
const HASHED_NAME = /-[\w-]{8}\.(js|css|woff2)$/;

/** Serves the built client as the deployment notes describe it. Addresses without a file are the client's own pages. */
export function serveClient(folder: string, headers: Record<string, string>, request: IncomingMessage, response: ServerResponse): void {
  let path: string;
  try {
    // A malformed escape such as %zz makes the decoding throw and ends in 400.
    path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname));
  } catch {
    response.writeHead(400).end();
    return;
  }
  const wanted = join(folder, path);
  // The prefix ends with a separator, so that a neighbour such as browser-old doesn't count as
  // inside browser.
  const isFile = wanted.startsWith(join(folder, sep)) && existsSync(wanted) && statSync(wanted).isFile();
  // A missing /logo.png gets 404, but /history, or a request that accepts HTML, gets the page.
  if (!isFile && extname(path) && !request.headers.accept?.includes('text/html')) {
    response.writeHead(404).end();
    return;
  }
  const file = isFile ? wanted : join(folder, 'index.html');
  if (!existsSync(file)) {
    response.writeHead(503, { 'Content-Type': TYPES['.txt'] }).end(`No client in ${folder}: "npm run build" makes one.\n`);
    return;
  }
  const accepted = String(request.headers['accept-encoding'] ?? '');
  // Brotli comes first if both are accepted. A variant counts only if the build has put it beside
  // the file.
  const encoding = (['br', 'gzip'] as const).find(name => accepted.includes(name) && existsSync(file + PRECOMPRESSED[name]));
  // What follows the spread wins over a build header of the same name. The type comes from the
  // plain file's name, not from .br or .gz.
  response
    .writeHead(200, {
      ...headers,
      'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
      'Cache-Control': HASHED_NAME.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
      Vary: 'Accept-Encoding',
      ...(encoding ? { 'Content-Encoding': encoding } : {}),
    })
    .end(request.method === 'HEAD' ? undefined : readFileSync(encoding ? file + PRECOMPRESSED[encoding] : file));
}
