/*
 * Sends requests that carry one and the same secret through two checks: the written request must
 * not contain it, and a later text that quotes it must be masked. The secret sits at different
 * depths and under different names, so each row tries another way of finding it.
 */
import { expect, test } from 'vitest';
import { EdgeRpcRequest, ComponentJsonApiRequest } from '../jsonrpc/base';
import { RegisterUserRequest } from '../jsonrpc/backend';
import { AddEdgeToUserRequest } from '../jsonrpc/commissioning';
import { ExecuteSystemCommandRequest } from '../jsonrpc/component';
import { UpdateComponentConfigRequest } from '../jsonrpc/edge';
import { AuthenticateWithPasswordRequest, AuthenticateWithTokenRequest } from '../jsonrpc/login';
import { redact, redactText, rememberSecrets } from './redact';

const SECRET = 'hunter2-and-more';
/**
 * The secret stands here twice; masking the password field alone would leave it in the command
 * line.
 */
const command = { command: `echo ${SECRET}`, runInBackground: false, timeoutSeconds: 5, username: 'root', password: SECRET };

test.each([
  new AuthenticateWithPasswordRequest({ username: 'me', password: SECRET }),
  new AuthenticateWithTokenRequest({ token: SECRET }),
  new RegisterUserRequest({ user: { password: SECRET, confirmPassword: SECRET } as never, oem: 'TIRVANE' }),
  new AddEdgeToUserRequest({ setupPassword: SECRET }),
  new EdgeRpcRequest({
    edgeId: 'edge0',
    payload: new ComponentJsonApiRequest({ componentId: '_host', payload: new ExecuteSystemCommandRequest(command) }),
  }),
  new EdgeRpcRequest({
    edgeId: 'edge0',
    payload: new UpdateComponentConfigRequest({ componentId: 'api0', properties: [{ name: 'apiKey', value: SECRET }] }),
  }),
])('$method is written without its secrets, also when the peer repeats them', request => {
  expect(JSON.stringify(redact(request))).not.toContain(SECRET);
  rememberSecrets(request);
  // This text has no field names to go by, only the value that was remembered from the request
  // just before.
  expect(redactText(`Refused: ${SECRET}`)).toBe('Refused: ***');
});
