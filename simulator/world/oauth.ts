import { createHash, randomBytes } from 'node:crypto';
import { CODE, PeerError } from '../errors.ts';

export interface Provider {
  name: string;
  clientId: string;
  scopes: string[];
  hasPkce: boolean;
}

export const PROVIDERS: Record<string, Provider> = {
  wetterdienst: { name: 'Wetterdienst', clientId: 'edge-weather', scopes: [], hasPkce: false },
  stromanbieter: { name: 'Stromanbieter', clientId: 'edge & tariff', scopes: ['prices:read', 'offline_access'], hasPkce: true },
};

/** An authorisation that is under way, as the Edge and the provider know it. */
export interface Attempt {
  identifier: string;
  redirectUri: string;
  state: string;
  codeChallenge?: string;
  /** The provider gives it to the user who agrees. */
  code: string;
}

/** With every character that gets lost where somebody forgets to encode. */
function awkwardSecret(): string {
  return `${randomBytes(9).toString('hex')} ä+&=?/#%41`;
}

export function providerOf(identifier: string): Provider {
  if (!Object.hasOwn(PROVIDERS, identifier)) {
    throw new PeerError(CODE.refused, `OAuth provider [${identifier}] does not exist`);
  }
  return PROVIDERS[identifier];
}

/** The connections of one Edge to outside services. */
export class OAuthConnections {
  readonly connected = new Set<string>();
  attempt: Attempt | null = null;

  initiate(identifier: string, redirectUri: string): Attempt {
    const codeChallenge = providerOf(identifier).hasPkce ? createHash('sha256').update(randomBytes(32)).digest('base64url') : undefined;
    return (this.attempt = { identifier, redirectUri, codeChallenge, state: awkwardSecret(), code: awkwardSecret() });
  }

  /** A code counts once. */
  connect(identifier: string, code: string, state: string): void {
    const { attempt } = this;
    this.attempt = null;
    if (attempt?.identifier !== identifier || attempt.code !== code || attempt.state !== state) {
      throw new PeerError(CODE.refused, `The provider does not accept the code [${code}] for the state [${state}]`);
    }
    this.connected.add(identifier);
  }
}
