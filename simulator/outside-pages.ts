/*
 * Answers requests for pages that in reality belong to others, with one small HTML page for each.
 * The first part of the path chooses between the OAuth consent page and the page of an app; both
 * give a status, a title and a content that are put into the same frame. Nothing is changed in the
 * world: the consent page only compares the query with the attempt that an Edge holds, and its
 * links carry the answer.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { APPS } from './world/apps/catalogue.ts';
import { providerOf } from './world/oauth.ts';
import type { World } from './world/world.ts';

/** Below this path the simulator plays the rest of the web: the pages of apps, and an OAuth provider. */
export const OUTSIDE = '/__outside/';

const STYLE =
  'body{max-width:40em;margin:0 auto;padding:24px;background:#fff;color:#222;font:1rem/1.5 system-ui,sans-serif}a{margin-right:24px}';

export function serveOutsidePage(world: World, request: IncomingMessage, response: ServerResponse): void {
  const { pathname, searchParams } = new URL(request.url!, 'http://localhost');
  // For `/__outside/oauth?site=edge0` the kind is "oauth" and there is no name. For any other
  // kind, the second part of the path is the app's id.
  const [kind, name] = pathname.slice(OUTSIDE.length).split('/');
  const [status, title, content] = kind === 'oauth' ? authorize(world, searchParams) : appPage(name);
  response
    .writeHead(status, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' })
    .end(`<!doctype html><html lang="de"><title>${title}</title><style>${STYLE}</style><h1>${title}</h1><p>${content}</p></html>`);
}

type Page = [status: number, title: string, content: string];

function appPage(appId: string): Page {
  // Only own keys count, otherwise an id such as "constructor" would find something inherited. An
  // unknown or missing id leaves name and about undefined and ends in the 404.
  const { name, about } = Object.hasOwn(APPS, appId) ? APPS[appId] : {};
  return name && about ? [200, name, `${about} <a href="" target="_blank">Mehr dazu</a>`] : [404, 'Nicht gefunden', ''];
}

/** Asks the user only if the request is, to the letter, what the Edge has prepared. */
function authorize({ edges }: World, query: URLSearchParams): Page {
  const site = query.get('site') ?? '';
  const attempt = Object.hasOwn(edges, site) ? edges[site].oauth.attempt : null;
  if (!attempt) {
    return [400, 'Ungültige Anfrage', 'Niemand hat um eine Verbindung gebeten.'];
  }
  const { identifier, redirectUri, state, codeChallenge, code } = attempt;
  const { name, clientId, scopes } = providerOf(identifier);
  // The order of these entries is part of the check, because the queries are compared as text
  // below. Without a code challenge, both of its parameters are left out and must be missing in
  // the request too.
  const expected = new URLSearchParams({
    site,
    client_id: clientId,
    response_type: 'code',
    redirect_uri: redirectUri,
    scope: scopes.join(' '),
    state,
    ...(codeChallenge && { code_challenge: codeChallenge, code_challenge_method: 'S256' }),
  });
  // Both sides are serialized in the same way, so differences in encoding, such as %20 or + for a
  // space, don't matter. A missing, additional, repeated or reordered parameter does.
  if (String(query) !== String(expected)) {
    return [400, 'Ungültige Anfrage', 'Die Parameter sind nicht die erwarteten.'];
  }
  // Both answers return the state of the attempt: code "a" and state "b" give `/?code=a&state=b`,
  // a refusal gives `/?error=access_denied&state=b`.
  const link = (text: string, answer: Record<string, string>) => `<a href="/?${new URLSearchParams({ ...answer, state })}">${text}</a>`;
  return [200, `${name}: Zugriff erlauben?`, link('Erlauben', { code }) + link('Ablehnen', { error: 'access_denied' })];
}
