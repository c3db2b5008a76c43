import type { JsonObject } from '../json.ts';
import type { Edge } from '../world/edge.ts';
import type { Role } from '../world/world.ts';
import type { Connection } from './connection.ts';
import type { Shape, Shaped } from './shape.ts';

export interface EdgeCall {
  connection: Connection;
  edge: Edge;
  /** The component that is addressed; empty when it is the Edge itself. */
  componentId: string;
  now: number;
  /** The Edge's configuration was changed: tell everybody who watches it. */
  configChanged(): void;
  /** The Edge goes away, comes back or has another version; also long after the call. */
  changeRecord(record: JsonObject): void;
}

export interface EdgeMethod {
  params: Shape;
  /** The least role that may call it. */
  role: Role;
  run(call: EdgeCall, params: JsonObject): object;
}

export function forRole<const S extends Shape>(role: Role, params: S, run: (call: EdgeCall, params: Shaped<S>) => object): EdgeMethod {
  return { role, params, run: run as EdgeMethod['run'] };
}
