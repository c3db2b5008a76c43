/**
 * Shows the live screen's monitor while the framework is on its way, in the ring that the page has painted. All that it tells has come
 * over the page's connection, for this login and this address. Until everything is known it shows nothing: late is better than wrong.
 */
import cs from '@assets/i18n/cz.json';
import de from '@assets/i18n/de.json';
import en from '@assets/i18n/en.json';
import es from '@assets/i18n/es.json';
import fr from '@assets/i18n/fr.json';
import ja from '@assets/i18n/ja.json';
import nl from '@assets/i18n/nl.json';
import type { HeadStart } from '@shared/connection/head-start';
import { CurrentData, SILENCE_MS } from '@shared/edge/current-data';
import { EdgeConfig } from '@shared/edge/edge-config';
import { TWO_MAXIMA_VERSION } from '@shared/edge/storage-maxima';
import { formatWithUnit } from '@shared/format/format-number';
import { numberLocaleOf } from '@shared/type/number-locale';
import { runAt } from '@shared/utils/run-at';
import { isVersionAtLeast } from '@shared/utils/version';
import { drawMonitor, type Ring, type Wording } from './app/edge/live/common/energy-monitor/monitor';
import { getSections, hasArrived } from './app/edge/live/common/energy-monitor/sections';

// The build keeps of these tables what the monitor says.
const TEXTS: Readonly<Record<string, object>> = { cs, de, en, es, fr, ja, nl };

const place = document.querySelector<Ring>('#ring');
if (place && globalThis.headStart) {
  follow(place, globalThis.headStart);
}

function follow(place: Ring, headStart: HeadStart): void {
  const { socket, asked, frames } = headStart;
  const emptyRing = place.innerHTML;
  let edge: { id: string; isOnline: boolean; isVersionAtLeast(version: string): boolean } | null = null;
  let config: EdgeConfig | null = null;
  let callOff: (() => void) | undefined;

  const forget = () => (place.innerHTML = emptyRing);

  const draw = (data: CurrentData) => {
    const classes = config?.isValid() ? config.widgets.classes : [];
    const isOpen = location.pathname.split('/')[2] === edge?.id;
    if (place.wording && edge?.isOnline && isOpen && classes.includes('Energymonitor') && hasArrived(data)) {
      drawMonitor(place, getSections(data, edge.isVersionAtLeast(TWO_MAXIMA_VERSION), classes), false, place.wording);
      headStart.onShown();
      callOff?.();
      callOff = runAt(Date.now() + SILENCE_MS, forget);
    }
  };

  // What is missing in an answer throws, here as in the framework, which then tells it.
  const receive = (frame: string) => {
    const { id, method, params, result } = JSON.parse(frame);
    const question = [...asked].find(([, askedId]) => askedId === id)?.[0] ?? '';
    if (question.startsWith('["authenticateWithToken"')) {
      place.wording = wordingOf(localStorage.getItem('DEMO_LANGUAGE') ?? result.user.language.toLowerCase());
    } else if (question.startsWith('["getEdge"')) {
      const { version = '0.0.0' } = result.edge;
      edge = { ...result.edge, isVersionAtLeast: (required: string) => isVersionAtLeast(version, required) };
    } else if (question.includes('"getEdgeConfig"')) {
      config = new EdgeConfig(edge!, result.payload.result);
    } else if (method === 'edgeRpc' && params.edgeId === edge?.id && params.payload.method === 'currentData') {
      draw(new CurrentData(params.payload.params));
    }
  };

  const end = new AbortController();
  const listen = (frame: string) => {
    try {
      receive(frame);
    } catch {
      headStart.forget?.();
    }
  };
  headStart.forget = () => {
    end.abort();
    callOff?.();
    forget();
  };
  frames.forEach(listen);
  socket.addEventListener('message', ({ data }) => (place.isConnected ? listen(data) : headStart.forget?.()), end);
  socket.addEventListener('close', headStart.forget, end);
  socket.addEventListener('error', headStart.forget, end);
  // By the browser's way back or forward, which may lead to another site.
  addEventListener('popstate', headStart.forget, end);
}

/** As the login's language names things and writes numbers. */
function wordingOf(language: string): Wording | undefined {
  const textIn = (table: object, key: string) =>
    key.split('.').reduce<unknown>((group, name) => (group as Record<string, unknown> | undefined)?.[name], table);
  return Object.hasOwn(TEXTS, language)
    ? {
        text: key => String(textIn(TEXTS[language], key) || textIn(de, key)),
        value: (value, unit) => formatWithUnit(value, unit, numberLocaleOf(language)),
      }
    : undefined;
}
