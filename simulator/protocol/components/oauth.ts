/*
 * Connects an Edge to OAuth providers, which takes the admin role. initiateConnect begins the flow
 * and gives the client what it needs for the login page; connect then takes the code and the state
 * that come back from there. Which providers are connected is kept in edge.oauth.
 */
import { OUTSIDE } from '../../outside-pages.ts';
import { providerOf, PROVIDERS } from '../../world/oauth.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

const PROVIDER = { identifier: 'text' } as const;

export const OAUTH: Record<string, EdgeMethod> = {
  getAllOAuthProvider: forRole('admin', {}, () => ({
    metaInfos: Object.entries(PROVIDERS).map(([identifier, { name }]) => ({ identifier, title: name })),
  })),

  getOAuthConnectionState: forRole('admin', PROVIDER, ({ edge }, { identifier }) => {
    providerOf(identifier);
    return { connectionState: edge.oauth.connected.has(identifier) ? 'CONNECTED' : 'NOT_CONNECTED' };
  }),

  initiateConnect: forRole('admin', PROVIDER, ({ edge, connection: { origin } }, { identifier }) => {
    const { clientId, scopes } = providerOf(identifier);
    const { state, redirectUri, codeChallenge } = edge.oauth.initiate(identifier, `${origin}/`);
    // The login page lies under the simulator's own origin, not at the provider, and site tells it
    // which Edge is meant.
    const url = `${origin}${OUTSIDE}oauth?site=${edge.id}`;
    // The challenge and its method go together: both are sent, or neither if initiate gave none.
    return { url, clientId, scopes, state, redirectUri, ...(codeChallenge && { codeChallenge, codeChallengeMethod: 'S256' }) };
  }),

  connect: forRole('admin', { ...PROVIDER, code: 'text', state: 'text' }, ({ edge }, { identifier, code, state }) => {
    edge.oauth.connect(identifier, code, state);
    return {};
  }),

  disconnectOAuthConnection: forRole('admin', PROVIDER, ({ edge }, { identifier }) => {
    providerOf(identifier);
    edge.oauth.connected.delete(identifier);
    return {};
  }),
};
