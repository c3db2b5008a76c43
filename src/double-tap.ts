/*
 * Whoever taps twice means one thing. What comes up under the finger, however late, hears nothing until it could be seen: else the second
 * tap would switch a heat pump in a popup which nobody has seen yet.
 */

const SEEN_AFTER_MS = 500;
const NEAR_PX = 25;
/** Nobody's double click takes longer. */
const DOUBLE_MS = 300;
const LOOK_INTERVAL_MS = 100;
/** That makes ten seconds. Nobody waits longer. */
const LOOKS = 100;
/** A tap on the icon of a button is one on the button. */
const PRESSABLE = 'a, button, label, summary, [role=button], [tabindex], .ion-activatable';
const OVERLAY = 'ion-modal, ion-alert, ion-popover';
const PARTS = ['pointerdown', 'pointerup', 'pointercancel', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'];

/** Where the last press has clicked, on what, and what lies there now. */
let last: { x: number; y: number; at: number; hit: Element | null; wasOnPage: boolean; there: Element | null; since: number } | null = null;
let looking: ReturnType<typeof setTimeout>;
/** The press under way. */
let isNear = false;
let isByMouse = false;
let isStray = false;

function pressable(target: Element | null): Element | null {
  return target?.closest(PRESSABLE) ?? target;
}

/** Keys, screen readers and other elements click, too. */
function isWithoutPointer(event: Event): boolean {
  return event.type === 'click' && (event as MouseEvent).detail === 0;
}

function look(): void {
  const there = last && pressable(document.elementFromPoint(last.x, last.y));
  if (last && last.there !== there) {
    Object.assign(last, { there, since: performance.now() });
  }
}

function goOnLooking(looks: number): void {
  look();
  if (looks > 0) {
    looking = setTimeout(() => goOnLooking(looks - 1), LOOK_INTERVAL_MS);
  } else {
    last = null;
  }
}

function isUnseen({ target, timeStamp }: Event): boolean {
  if (!last || !isNear) {
    return false;
  }
  look();
  const isNew = timeStamp - last.since < SEEN_AFTER_MS && pressable(target as Element) !== last.hit;
  // With a mouse, people are quick and see what they point at. Only a popup takes them by surprise.
  return isNew && (!isByMouse || (last.wasOnPage && !!last.there?.closest('ion-modal')));
}

addEventListener(
  'pointerdown',
  ({ pointerType, clientX, clientY }) => {
    isNear = last !== null && Math.hypot(clientX - last.x, clientY - last.y) < NEAR_PX;
    // Not every browser tells it with the click.
    isByMouse = pointerType === 'mouse';
    isStray = false;
  },
  true,
);
// Whoever scrolls has seen what is there.
addEventListener('pointercancel', () => (last = null), true);
// A wheel may also move a little between the two clicks on a card.
addEventListener(
  'wheel',
  ({ target, timeStamp }) => {
    if (last && timeStamp - last.at > DOUBLE_MS && (target as Element).closest('ion-modal')) {
      last = null;
    }
  },
  { capture: true, passive: true },
);

function stopStray(event: Event): void {
  if (isWithoutPointer(event)) {
    return;
  }
  // It may also come while the finger is down, and gets the click then. But who has heard a drag begin must hear it end.
  isStray ||= !/up|end|cancel/.test(event.type) && isUnseen(event);
  if (isStray) {
    event.stopImmediatePropagation();
    // The browser itself would put the cursor there, or follow a link. A touch may still scroll.
    if (event instanceof MouseEvent) {
      event.preventDefault();
    }
    // Some go on tapping.
    if (last && event.type === 'click') {
      last.since = event.timeStamp;
    }
  }
}
PARTS.forEach(type => addEventListener(type, stopStray, { capture: true, passive: type.startsWith('touch') }));

addEventListener(
  'click',
  event => {
    if (!isWithoutPointer(event)) {
      const { clientX: x, clientY: y } = event;
      const hit = pressable(event.target as Element);
      const there = pressable(document.elementFromPoint(x, y));
      last = { x, y, at: event.timeStamp, hit, wasOnPage: !hit?.closest(OVERLAY), there, since: -Infinity };
      clearTimeout(looking);
      goOnLooking(LOOKS);
    }
  },
  true,
);
