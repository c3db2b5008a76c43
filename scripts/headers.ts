import { createHash } from 'node:crypto';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Settings } from '../src/environments/settings.ts';

/**
 * The security headers for a build: the page may reach the hosts that its settings name, and no others,
 * and of all the scripts that could stand in it only its own runs.
 */
export function headersFor(settings: Partial<Settings>, peer: string, ownScript?: string): Record<string, string> {
  const { backendHost, statusApi, docsHost, websiteHost, appPageOrigins = [] } = settings;
  const appPages = [...[docsHost, websiteHost].filter(Boolean).map(host => `https://${host}`), ...appPageOrigins];
  const policy: Record<string, (string | false | undefined)[]> = {
    'default-src': ["'none'"],
    'script-src': ["'self'", ownScript && `'sha256-${createHash('sha256').update(ownScript).digest('base64')}'`],
    // The framework and the kit of controls add style elements. A hash here would forbid them.
    'style-src-elem': ["'self'", "'unsafe-inline'"],
    'style-src-attr': ["'none'"],
    // The pictures of apps lie with the documentation.
    'img-src': ["'self'", 'data:', docsHost && `https://${docsHost}`],
    'frame-src': appPages.length > 0 ? appPages : ["'none'"],
    'font-src': ["'self'"],
    // A host without "wss://" would allow its web pages, and not its WebSocket.
    'connect-src': ["'self'", peer === 'backend' && backendHost && `wss://${backendHost}`, URL.parse(statusApi ?? '')?.origin],
    'manifest-src': ["'self'"],
    'base-uri': ["'self'"],
    'form-action': ["'none'"],
    'frame-ancestors': ["'none'"],
    'object-src': ["'none'"],
  };
  return {
    'Content-Security-Policy': Object.entries(policy)
      .map(([name, sources]) => [name, ...sources.filter(Boolean)].join(' '))
      .join('; '),
    'Referrer-Policy': 'same-origin',
    'X-Content-Type-Options': 'nosniff',
  };
}

/** Beside the files to serve: as a record for any server, and as lines for nginx. */
export function writeHeaders(folder: string, headers: Record<string, string>): void {
  writeFileSync(join(folder, 'headers.json'), `${JSON.stringify(headers, null, 2)}\n`);
  const lines = Object.entries(headers).map(([name, value]) => `add_header ${name} "${value}" always;\n`);
  writeFileSync(join(folder, 'headers.conf'), lines.join(''));
}
