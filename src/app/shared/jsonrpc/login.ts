import { JsonrpcRequest } from './base';

export interface UserRecord {
  readonly id: string;
  readonly name: string;
  readonly globalRole: 'admin' | 'installer' | 'owner' | 'guest';
  readonly language: string | null;
  readonly hasMultipleEdges: boolean;
  readonly settings: Record<string, unknown>;
}

export interface AuthenticateResponse {
  readonly token: string;
  readonly user: UserRecord;
}

export class AuthenticateWithPasswordRequest extends JsonrpcRequest<{ username?: string; password: string }, AuthenticateResponse> {
  static readonly METHOD = 'authenticateWithPassword';
  constructor(params: { username?: string; password: string }) {
    super(AuthenticateWithPasswordRequest.METHOD, params);
  }
}

export class AuthenticateWithTokenRequest extends JsonrpcRequest<{ token: string }, AuthenticateResponse> {
  static readonly METHOD = 'authenticateWithToken';
  constructor(params: { token: string }) {
    super(AuthenticateWithTokenRequest.METHOD, params);
  }
}

export class LogoutRequest extends JsonrpcRequest {
  static readonly METHOD = 'logout';
  constructor() {
    super(LogoutRequest.METHOD, {});
  }
}
