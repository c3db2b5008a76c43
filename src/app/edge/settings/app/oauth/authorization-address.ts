import { toWebAddress } from '@shared/utils/web-address';
import type { Authorization } from './oauth-requests';

/** The provider's page with the Edge's request. Throws if the Edge has named anything but a web page. */
export function authorizationAddress(authorization: Authorization): string {
  const { url, clientId, scopes, state, redirectUri, codeChallenge, codeChallengeMethod } = authorization;
  const address = toWebAddress(url);
  if (!address) {
    throw new Error('The address of the provider is no web address.');
  }
  const query = new URLSearchParams({
    client_id: clientId,
    response_type: 'code',
    redirect_uri: redirectUri,
    scope: scopes.join(' '),
    state,
    ...(codeChallenge && codeChallengeMethod && { code_challenge: codeChallenge, code_challenge_method: codeChallengeMethod }),
  });
  address.search = address.search ? `${address.search}&${query}` : `${query}`;
  return address.href;
}
