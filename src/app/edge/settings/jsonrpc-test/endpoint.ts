/*
 * Describes the endpoints that a site offers and works on them without any state. One recursion
 * prints a type description as text, another makes a first request out of it, and a third function
 * puts a finished request into the envelopes of its parents.
 */
import { JsonrpcRequest } from '@shared/jsonrpc/base';

export interface TypeDescription {
  readonly type: string;
  readonly optional?: boolean;
  readonly properties?: Record<string, TypeDescription>;
  readonly elementType?: TypeDescription;
  readonly validTypes?: TypeDescription[];
}

export interface Message {
  readonly json?: TypeDescription;
  readonly examples?: { key: string; value: unknown }[];
}

/** A request that must carry another one. */
export interface Parent {
  readonly method: string;
  readonly request: { base?: object; pathToSubrequest: string[] };
}

/** A method that a site offers, as it describes it. */
export interface Endpoint {
  readonly method: string;
  readonly description?: string;
  readonly tags: { name: string }[];
  readonly guards: { name: string; description: string }[];
  readonly request?: Message;
  readonly response?: Message;
  /** The outermost comes first. */
  readonly parent: Parent[];
}

const INDENT = 4;

/**
 * The indent is that of the members; the closing brace stands one step further left. At the top
 * these are 4 and 0, for an object within it 8 and 4.
 */
export function printType({ type, optional, properties = {}, elementType, validTypes = [] }: TypeDescription, indent = INDENT): string {
  const inner = (description: TypeDescription) => printType(description, indent + INDENT);
  const print = () => {
    switch (type) {
      case 'object': {
        const lines = Object.keys(properties)
          .sort()
          .map(name => `${' '.repeat(indent)}"${name}": ${inner(properties[name])},\n`);
        return `{\n${lines.join('')}${' '.repeat(indent - INDENT)}}`;
      }
      case 'array':
        return `${elementType ? inner(elementType) : ''}[]`;
      case 'multiple':
        return validTypes.map(description => `${inner(description)} |`).join(' ');
      // Takes in the plain types, and prints the name of an unknown one as it is.
      default:
        return type;
    }
  };
  return print() + (optional ? '?' : '');
}

/** Something to begin a request with: its records and its texts. */
export function createDummyRequest(description: TypeDescription | undefined): unknown {
  if (description?.type === 'object') {
    // Members that are neither objects nor strings keep their name with the value undefined, and
    // so vanish when the request is written as JSON.
    return Object.fromEntries(Object.entries(description.properties ?? {}).map(([name, type]) => [name, createDummyRequest(type)]));
  }
  return description?.type === 'string' ? 'string' : undefined;
}

/** Through a Backend, the parents from the login outwards are its business. */
export function wrapInParents(request: JsonrpcRequest, parents: readonly Parent[], isThroughBackend: boolean): JsonrpcRequest {
  // Drops everything up to and including the last "authenticatedRpc". Without one, findLastIndex
  // gives -1, so the slice starts at 0 and keeps all the parents.
  const first = isThroughBackend ? parents.findLastIndex(({ method }) => method === 'authenticatedRpc') + 1 : 0;
  // Goes from the innermost parent outwards, each carrying the result of the one before. With no
  // parents left, the request itself is returned.
  return parents.slice(first).reduceRight((carried, { method, request: { base, pathToSubrequest } }) => {
    // Builds the path from its end: "a", "b" becomes { a: { b: carried } }.
    const nested = pathToSubrequest.reduceRight<object>((inner, key) => ({ [key]: inner }), carried);
    // The nested part comes second and so wins over a base member of the same name. An empty path
    // would leave the carried request itself as the nested part, whose own members must not be
    // spread into these params.
    return new JsonrpcRequest(method, { ...base, ...(pathToSubrequest.length > 0 && nested) });
  }, request);
}
