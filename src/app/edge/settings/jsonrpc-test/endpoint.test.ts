/*
 * Checks the printed form of a type, the dummy request made from it, and the nesting of a request
 * in its parents.
 */
import { expect, test } from 'vitest';
import { JsonrpcRequest } from '@shared/jsonrpc/base';
import { createDummyRequest, printType, wrapInParents } from './endpoint';

/**
 * "name" stands before "count" so that the sorting shows in the print.
 */
const TYPE = {
  type: 'object',
  properties: {
    name: { type: 'string', optional: true },
    count: { type: 'multiple', validTypes: [{ type: 'string' }, { type: 'number' }] },
    site: { type: 'object', properties: { ids: { type: 'array', elementType: { type: 'string' } } } },
  },
};

test('a type is printed in the order of its names, and gives a request to begin with', () => {
  expect(printType(TYPE)).toBe(
    '{\n    "count": string | number |,\n    "name": string?,\n    "site": {\n        "ids": string[],\n    },\n}',
  );
  // "count" and "ids" get undefined as their dummy, and JSON.stringify leaves such members out.
  expect(JSON.stringify(createDummyRequest(TYPE))).toBe('{"name":"string","site":{}}');
});

test('parents wrap a request from the inside, each at its own path', () => {
  const parents = [
    { method: 'authenticatedRpc', request: { pathToSubrequest: ['payload'] } },
    { method: 'outer', request: { base: { id: 7 }, pathToSubrequest: ['a', 'b'] } },
    { method: 'inner', request: { pathToSubrequest: ['payload'] } },
  ];
  // With the last argument true, "authenticatedRpc" falls away and "outer" is outermost. Its base
  // stays beside the path.
  expect(wrapInParents(new JsonrpcRequest('ping', {}), parents, true)).toMatchObject({
    method: 'outer',
    params: { id: 7, a: { b: { method: 'inner', params: { payload: { method: 'ping' } } } } },
  });
});
