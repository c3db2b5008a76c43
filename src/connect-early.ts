/**
 * Runs before the framework has even arrived: opens the connection, logs in with the stored token, and asks for what the
 * address needs. `Websocket` goes on from there.
 */
import './storage-early';
import { firstQuestions, pageOf } from '@shared/connection/first-questions';
import { openSocket, questionOf, type HeadStart } from '@shared/connection/head-start';
import { readToken } from '@shared/connection/token';
import { getValidBrowserTheme, updateTheme } from '@shared/type/theme';
import { uuid } from '@shared/utils/uuid';
import { url } from './environments/peer.current';

/** What the build has noted: the main file, the files of the pages with which people start, and those that all popups share. */
interface Start {
  readonly main: string;
  readonly pages: Record<string, string[]>;
  readonly monitor: string;
  readonly popups: string[];
}

// Longer than this, the framework doesn't wait for a connection.
const PATIENCE_MS = 100;

// Between one message and the next.
const VALUES_PATIENCE_MS = 300;

const RETRY_MS = 3000;

const token = readToken();
// In development there is no such note, and the main file runs by itself.
let start: Start | null = JSON.parse(document.getElementById('start')?.textContent ?? 'null');

const socket = openSocket(url);
if (socket) {
  globalThis.headStart = logIn(socket);
}
const page = token ? pageOf(location.pathname) : 'login';
let waiting = setTimeout(startFramework, token ? PATIENCE_MS : 0);
const theme = localStorage.getItem('THEME');
// The rest of the page has yet to come, its styles too.
Object.assign(document.documentElement.dataset, { theme: getValidBrowserTheme(theme), start: page });
addEventListener('DOMContentLoaded', () => updateTheme(theme));
if (start && page === 'live') {
  addToHead('script', { type: 'module', src: start.monitor, fetchPriority: 'high' });
}

const popups = start?.popups ?? [];
addEventListener('pointerdown', fetchPopups, true);

/** Whoever touches the live page may want one. Not as modules: a lost one would never be asked for again. */
function fetchPopups(): void {
  if (pageOf(location.pathname) === 'live') {
    removeEventListener('pointerdown', fetchPopups, true);
    // As Firefox reads the content policy, it forbids links with `rel="prefetch"`. What is lost comes with the popup.
    popups.forEach(file => {
      fetch(file, { priority: 'low' })
        .then(answer => answer.text())
        .catch(() => null);
    });
  }
}

function addToHead<T extends 'link' | 'script'>(tag: T, properties: Partial<HTMLElementTagNameMap[T]>): void {
  document.head.append(Object.assign(document.createElement(tag), properties));
}

/** While the framework starts, a phone draws nothing else. So it waits a little for the live screen's first values. */
function waitForValues(): void {
  clearTimeout(waiting);
  waiting = setTimeout(startFramework, page === 'live' ? VALUES_PATIENCE_MS : 0);
}

function logIn(socket: WebSocket): HeadStart {
  const headStart: HeadStart = {
    socket,
    token,
    frames: [],
    asked: new Map(),
    onShown: () => requestAnimationFrame(() => setTimeout(startFramework)),
  };
  const ask = (method: string, params: object): string => {
    const id = uuid();
    headStart.asked.set(questionOf({ method, params }), id);
    socket.send(JSON.stringify({ jsonrpc: '2.0', method, params, id }));
    return id;
  };
  let login = '';
  socket.onopen = () => {
    if (token) {
      login = ask('authenticateWithToken', { token });
    }
    waitForValues();
  };
  socket.onmessage = ({ data }) => {
    headStart.frames.push(data);
    if (login && String(data).includes(login) && data.includes('"result"')) {
      login = '';
      firstQuestions(location.pathname).forEach(({ method, params }) => ask(method, params));
      waitForValues();
      // The first format loads the browser's tables of numbers. There is time for it until the answers come.
      setTimeout(() => new Intl.NumberFormat('de').format(0));
    }
  };
  return headStart;
}

/** Starting it keeps a phone busy for a while. So the login goes out first. */
function startFramework(): void {
  if (start) {
    addToHead('script', { type: 'module', src: start.main, onerror: startAgain });
    for (const file of start.pages[page] ?? []) {
      addToHead('link', { rel: 'modulepreload', href: file });
    }
    start = null;
  }
}

/** Without the main file there is only the sign. The browser asks for a lost module once, so the page loads anew, as soon as it can. */
function startAgain(): void {
  setTimeout(async () => {
    const isThere = await fetch(location.href).then(
      ({ ok }) => ok,
      () => false,
    );
    (isThere ? () => location.reload() : startAgain)();
  }, RETRY_MS);
}
