import { ICONS } from '@shared/components/icon/icons';
import { getStorageSocSegment } from '@shared/utils/storage-segment';
import { getArc, getArrow, getChevron } from './drawing';
import type { Section, Source } from './sections';

/** How the user's language names things and writes values. */
export interface Wording {
  text(key: string): string;
  value(value: number, unit: 'kW' | '%'): string;
}

/** Where the page draws the monitor before the framework is there, and in whose words. */
export interface Ring extends HTMLElement {
  wording?: Wording;
}

const DRAWINGS: Readonly<Record<string, string>> = ICONS;
const SOURCES: readonly Source[] = ['production', 'consumption', 'storage', 'grid'];
// The names of longer ones would touch the ring.
const LONG_NAME = 11;

const forEach = (draw: (source: Source) => string): string => SOURCES.map(draw).join('');
const CIRCLE = 'circle r="167.6" pathLength="360"';
const EMPTY_PICTURE = `<div class="monitor" role="img">
  <svg viewBox="-180 -180 360 360">
    ${forEach(source => `<g class="${source}"><${CIRCLE} stroke-dasharray="88 360"/><${CIRCLE}/><polygon/></g>`)}
  </svg>
  <div class="centre">${forEach(source => `<svg viewBox="0 -27 54 54" class="${source}"><polygon/></svg>`)}</div>
  ${forEach(source => `<div class="label ${source}"><span></span><b></b><ax-icon></ax-icon></div>`)}
  <span class="spinner"></span>
</div>`;

/**
 * Draws the monitor into its place, or brings the one that is there up to date: a ring of four quarters around a centre that all energy
 * flows through. Needs no framework, since the page shows it before that has arrived.
 */
export function drawMonitor(place: Element, sections: readonly Section[], isLoading: boolean, wording: Wording): void {
  if (!place.querySelector('.centre')) {
    place.innerHTML = EMPTY_PICTURE;
  }
  const monitor = place.querySelector('.monitor')!;
  for (const section of sections) {
    const [quarter, light, label] = monitor.querySelectorAll(`.${section.source}`);
    drawFlow(quarter, light, section);
    drawLabel(label, section, isLoading, wording);
  }
  set(monitor, 'aria-label', describe(sections, wording));
  monitor.querySelector('.spinner')!.toggleAttribute('hidden', !isLoading);
}

function drawFlow({ children: [, arc, arrow] }: Element, light: Element, section: Section): void {
  const { source, flow } = section;
  set(arc, 'stroke-dasharray', getArc(section));
  set(arrow, 'points', getArrow(flow));
  set(light, 'class', classes(source, flow > 0 && 'outwards', flow < 0 && 'inwards'));
  set(light.children[0], 'points', getChevron(section));
}

function drawLabel(label: Element, section: Section, isLoading: boolean, wording: Wording): void {
  const { source, isEnabled, power, soc, icon } = section;
  const [name, value, sign] = label.children;
  // The class of the state of charge fills the storage's icon.
  set(label, 'class', classes('label', source, soc !== undefined && `storage-${getStorageSocSegment(soc)}`, !isEnabled && 'absent'));
  write(name, wording.text(section.name));
  set(name, 'class', classes(name.textContent!.length > LONG_NAME && 'long'));
  write(value, power == null ? '' : wording.value(power, 'kW'));
  set(value, 'class', classes(isLoading && isEnabled && power == null && 'bone'));
  if (set(sign, 'name', icon)) {
    sign.className = 'chip';
    sign.innerHTML = DRAWINGS[icon];
  }
}

/** The picture in words, for those who don't see it. */
function describe(sections: readonly Section[], { text, value }: Wording): string {
  const words = sections.flatMap(({ name, power, soc }) =>
    power == null ? [] : `${text(name)} ${value(power, 'kW')}${soc == null ? '' : `, ${value(soc, '%')}`}`,
  );
  return [text('Edge.Index.Energymonitor.title'), ...words].join('; ');
}

function classes(...names: (string | false)[]): string {
  return names.filter(Boolean).join(' ');
}

// What stays as it is costs the browser nothing, and its animation runs on.

function set(element: Element, attribute: string, value: string): boolean {
  const isNew = element.getAttribute(attribute) !== value;
  if (isNew) {
    element.setAttribute(attribute, value);
  }
  return isNew;
}

function write(element: Element, text: string): void {
  if (element.textContent !== text) {
    element.textContent = text;
  }
}
