/*
 * Checks the address that takes the user to a provider: its parameters and their encoding, what is
 * kept of the provider's own address, and which addresses are refused.
 */
import { expect, test } from 'vitest';
import { authorizationAddress } from './authorization-address';

/**
 * The values hold characters that must be encoded: `a&b` becomes `a%26b`, and the blank between
 * the scopes becomes a plus sign.
 */
const plain = { url: 'https://id.example/auth', clientId: 'a&b', scopes: ['x', 'y'], state: 'ä=?', redirectUri: 'https://c.example/' };
const QUERY = 'client_id=a%26b&response_type=code&redirect_uri=https%3A%2F%2Fc.example%2F&scope=x+y&state=%C3%A4%3D%3F';

test.each([
  [{}, `https://id.example/auth?${QUERY}`],
  [{ codeChallenge: 'c', codeChallengeMethod: '' }, `https://id.example/auth?${QUERY}`],
  [{ codeChallenge: 'c', codeChallengeMethod: 'S256' }, `https://id.example/auth?${QUERY}&code_challenge=c&code_challenge_method=S256`],
  [{ url: 'https://id.example/auth?tenant=1#top' }, `https://id.example/auth?tenant=1&${QUERY}#top`],
])('with %j the user is sent to %s', (more, address) => {
  expect(authorizationAddress({ ...plain, ...more })).toBe(address);
});

// The second address has a line break inside its scheme, which URL parsers drop, so it would be
// read as `javascript:`.
test.each(['javascript:alert(1)//', ' java\nscript:alert(1)', 'data:text/html,x', '//id.example/auth', '/auth', ''])(
  'nobody is sent to %j',
  url => {
    expect(() => authorizationAddress({ ...plain, url })).toThrow('no web address');
  },
);
