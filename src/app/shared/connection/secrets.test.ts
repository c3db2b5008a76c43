/*
 * Sends requests full of secrets through `WsData`, answers them, and then raises an error that
 * repeats the secrets. Whatever reaches the console or the server's log is gathered in one array,
 * `written`, and searched for the word that all the secrets share. The exchanges must come before
 * the error, because `redact` recognises a secret in free text only after it was sent.
 */
import '@angular/compiler';
import { ErrorHandler, Injector } from '@angular/core';
import { afterEach, expect, test, vi } from 'vitest';
import { environment } from '@environments/environment';
import { RegisterUserRequest } from '@shared/jsonrpc/backend';
import { ComponentJsonApiRequest, EdgeRpcRequest, JsonrpcResponseSuccess, type LogMessageNotification } from '@shared/jsonrpc/base';
import { AddEdgeToUserRequest } from '@shared/jsonrpc/commissioning';
import { ExecuteSystemCommandRequest } from '@shared/jsonrpc/host';
import { UpdateComponentConfigRequest } from '@shared/jsonrpc/edge';
import { AuthenticateWithPasswordRequest, AuthenticateWithTokenRequest } from '@shared/jsonrpc/login';
import { MyErrorHandler } from '@shared/service/error-handler';
import type { JsonSocket } from './json-socket';
import { Logger } from '@shared/service/logger';
import { MissingCode } from '@shared/service/missing-code';
import { QuickStart } from './quick-start';
import { redact } from './redact';
import { Service } from '@shared/service/service';
import { WsData } from './wsdata';

/**
 * Those that go out whole under a telling name. "next token" and "output" are missing because they
 * occur only in answers, "command" because it is sent as part of a longer line.
 */
const SENT = ['login', 'token', 'new', 'again', 'setup', 'key', 'client', 'mail', 'root'];
// JSON writes quotes and backslashes in its own way, which must not hide a secret from whoever looks for it.
const secret = (name: string) => `"hidden\\${name}`;

/**
 * The telling name stands beside the value, not as its key, so `redact` has to look at the owner's
 * `name`.
 */
const properties = [
  { name: 'apiKey', value: secret('key') },
  { name: 'oauth.clientSecret', value: secret('client') },
  { name: 'mailPassword', value: secret('mail') },
];
const command = {
  command: `systemctl ${secret('command')}`,
  runInBackground: false,
  timeoutSeconds: 5,
  username: 'me',
  password: secret('root'),
};
/**
 * With the `EdgeRpcRequest` around it, the command lies two wrappers deep, and the innermost
 * method has to decide that nothing is written.
 */
const execute = new ComponentJsonApiRequest({ componentId: '_host', payload: new ExecuteSystemCommandRequest(command) });

/**
 * Each request with the result that it gets. Nothing in the name `stdout` gives its content away,
 * so that secret stays hidden only if the whole answer is left out.
 */
const EXCHANGES = [
  [new AuthenticateWithPasswordRequest({ username: 'me', password: secret('login') }), { token: secret('token') }],
  [new AuthenticateWithTokenRequest({ token: secret('token') }), { token: secret('next token') }],
  [new RegisterUserRequest({ user: { password: secret('new'), confirmPassword: secret('again') } as never, oem: 'TIRVANE' }), {}],
  [new AddEdgeToUserRequest({ setupPassword: secret('setup') }), {}],
  [new EdgeRpcRequest({ edgeId: 'edge0', payload: new UpdateComponentConfigRequest({ componentId: 'api0', properties }) }), {}],
  [new EdgeRpcRequest({ edgeId: 'edge0', payload: execute }), { payload: { result: { stdout: [secret('output')] } } }],
] as const;

// `environment` is one object for all tests, so changes to it would reach the next one.
afterEach(() => {
  vi.restoreAllMocks();
  Object.assign(environment, { debugMode: false, production: false });
});

test('an error keeps its message where the stack names only the places', () => {
  // This stack lacks the message, so `redact` puts the error's own text, "TypeError: no such
  // site", on a line before it.
  const error = Object.assign(new TypeError('no such site'), { stack: 'open@main.js:1:2' });
  expect(redact(error)).toBe('TypeError: no such site\nopen@main.js:1:2');
});

test('secrets are neither written to the console nor reported to the server, also when the peer repeats them', async () => {
  // Without the debug mode `log` returns at once, and there would be nothing to search.
  Object.assign(environment, { debugMode: true, production: true });
  const written: unknown[] = [];
  for (const level of ['info', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation((...content) => void written.push(...content));
  }
  // Stands in for the way to the server and fills the same array as the console.
  const sendNotification = ({ params }: LogMessageNotification) => written.push(params.msg);
  const errorHandler = Injector.create({
    providers: [
      { provide: ErrorHandler, useClass: MyErrorHandler, deps: [] },
      { provide: Logger, deps: [] },
      { provide: MissingCode, useValue: { handle: () => undefined } },
      { provide: Service, useValue: { websocket: { sendNotification } } },
    ],
  }).get(ErrorHandler);

  // This `QuickStart` has asked nothing, so it holds no answer for any of the requests.
  const wsdata = new WsData(new QuickStart(() => undefined));
  for (const [request, result] of EXCHANGES) {
    // Awaited only after the response has been handed in, since nothing else would ever settle it.
    const answer = wsdata.sendRequest({ send: () => undefined } as unknown as JsonSocket, request);
    wsdata.handleJsonrpcResponse(new JsonrpcResponseSuccess(request.id, result));
    await answer;
  }
  // Every secret comes twice, so replacing only its first occurrence would not be enough.
  errorHandler.handleError(new Error(`Refused: ${[...SENT, ...SENT].map(secret)}, ${command.command}`));
  // The command line was remembered as a whole: "systemctl " is kept as the program and the rest
  // becomes "***".
  expect(redact(`Command [${command.command}] timed out`)).toBe('Command [systemctl ***] timed out');

  // Proves that something was written at all, as an empty array would pass the last check. The
  // name stands alone, without params.
  expect(written).toContain('Request      [registerUser]');
  // The start of the message survives, so only the secrets in it are replaced.
  expect(written.at(-1)).toMatch(/^{"error":{"message":"Refused: /);
  // "hidden" has no character that JSON escapes, so it is found however often the text around it
  // was encoded.
  expect(JSON.stringify(written)).not.toContain('hidden');
});
