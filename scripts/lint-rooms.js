/*
 * A lint rule that keeps the areas under `src` from importing each other's files. It turns the
 * importing file and its target into paths below `src`, finds the room of each, and reports the
 * first rule that the pair breaks.
 */
import { dirname, join, relative } from 'node:path';

const SOURCES = join(import.meta.dirname, '../src');

/** The screens' areas. Those with `things` have one folder for each thing that a user sees. */
const AREAS = [
  { area: /^app\/edge\/(live|history)\//, things: /^app\/edge\/\w+\/(common|controller|system)\/[^/]+\// },
  { area: /^app\/edge\/settings\//, things: /^app\/edge\/settings\/[^/]+\// },
  { area: /^app\/edge\/installation\// },
  { area: /^app\/(index|registration)\//, name: 'entrance' },
  { area: /^app\/(user|changelog)\//, name: 'account' },
];

/**
 * `app/edge/live/common/energy-monitor/a.ts` gives the area `app/edge/live/` and the thing
 * `app/edge/live/common/energy-monitor/`. An area without a name goes by the matched text, so live
 * and history are two areas. A path outside the areas gives undefined.
 */
function roomOf(path) {
  const { area, things, name } = AREAS.find(({ area }) => area.test(path)) ?? {};
  return area && { area: name ?? area.exec(path)[0], thing: things?.exec(path)?.[0] };
}

function faultOf(file, target) {
  const [from, to] = [roomOf(file), roomOf(target)];
  if (file.startsWith('environments/') && target.startsWith('app/')) {
    return 'The environment knows nothing of the client.';
  }
  // A file outside the areas may import from them, unless it lies in shared.
  if (to && (from ? from.area !== to.area : file.startsWith('app/shared/'))) {
    return 'No imports from another area: what several of them need moves to shared.';
  }
  if (from?.thing && to?.thing && from.thing !== to.thing) {
    return 'No imports from a neighbour: what two of them need moves to the area, or to shared.';
  }
  return null;
}

/** Keeps every file in its room. */
export const rooms = {
  create(context) {
    const file = relative(SOURCES, context.physicalFilename).replaceAll('\\', '/');
    const check = ({ source }) => {
      // An export without `from` has no source, and a computed `import()` has no fixed text.
      if (typeof source?.value !== 'string') {
        return;
      }
      const isRelative = source.value.startsWith('.');
      const target = isRelative ? join(dirname(file), source.value).replaceAll('\\', '/') : source.value.replace('@shared', 'app/shared');
      const climbs = isRelative && !file.startsWith('app/shared/') && target.startsWith('app/shared/');
      const message = climbs ? 'Write "@shared/...".' : faultOf(file, target);
      if (message) {
        context.report({ node: source, message });
      }
    };
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};
