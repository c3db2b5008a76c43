import type { JsonObject } from './json.ts';

export const CODE = {
  timeout: 1,
  authenticationFailed: 1003,
  edgeNotConnected: 3000,
  refused: -32000,
  internal: -32603,
  invalidRequest: -32600,
  unknownMethod: -32601,
  invalidParams: -32602,
};

/** Thrown by a method that was carried out, but whose Edge is gone before it can answer. */
export class NoAnswer extends Error {}

/** A refusal that goes to the client as the answer of its request. */
export class PeerError extends Error {
  readonly code: number;
  readonly data: JsonObject;

  constructor(code: number, message: string, data: JsonObject = {}) {
    super(message);
    this.code = code;
    this.data = data;
  }
}
