/**
 * Runs before the framework has even arrived: opens the connection, logs in with the stored token, and asks for what the
 * address needs. `Websocket` goes on from there.
 */
import { questionOf, type HeadStart } from './app/shared/service/head-start';
import { firstQuestions } from './app/shared/service/first-questions';
import { readToken } from './app/shared/service/token';
import { updateTheme } from './app/shared/type/theme';
import { uuid } from './app/shared/utils/uuid';
import { url } from './environments/peer.current';

updateTheme(localStorage.getItem('THEME'));

const socket = new WebSocket(url);
const headStart: HeadStart = { socket, frames: [], asked: new Map() };
globalThis.headStart = headStart;

function ask(method: string, params: object): string {
  const id = uuid();
  headStart.asked.set(questionOf({ method, params }), id);
  socket.send(JSON.stringify({ jsonrpc: '2.0', method, params, id }));
  return id;
}

const token = readToken();
let login = '';

socket.onopen = () => {
  if (token) {
    login = ask('authenticateWithToken', { token });
  }
};

socket.onmessage = ({ data }) => {
  headStart.frames.push(data);
  if (login && data.includes(login) && data.includes('"result"')) {
    login = '';
    firstQuestions(location.pathname).forEach(({ method, params }) => ask(method, params));
  }
};
