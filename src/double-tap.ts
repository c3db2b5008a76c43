/*
 * Whoever taps twice means one thing. What the first tap has brought up under the finger hears nothing of the second one: else that would
 * switch a heat pump in a popup which nobody has seen yet.
 */

const SOON_MS = 500;
const NEAR_PX = 25;
/** A tap on the icon of a button is one on the button. */
const PRESSABLE = 'a, button, label, summary, [role=button], [tabindex], .ion-activatable';
const PARTS = ['pointerdown', 'pointerup', 'pointercancel', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'];

let last = { hit: null as Element | null, x: 0, y: 0, at: -Infinity };
/** All that the touch under way may hit, if it follows another one. */
let meant: Element | null = null;

/** Keys, screen readers and other elements click, too. */
function isWithoutPointer(event: Event): boolean {
  return event.type === 'click' && (event as MouseEvent).detail === 0;
}

addEventListener(
  'pointerdown',
  ({ pointerType, clientX, clientY, timeStamp }) => {
    const isSecond = timeStamp - last.at < SOON_MS && Math.hypot(clientX - last.x, clientY - last.y) < NEAR_PX;
    meant = isSecond && pointerType === 'touch' ? last.hit : null;
  },
  true,
);

function stopStray(event: Event): void {
  if (meant && !meant.contains(event.target as Node) && !isWithoutPointer(event)) {
    event.stopImmediatePropagation();
    // The browser itself would put the cursor there, or follow a link. A touch may still scroll.
    if (event instanceof MouseEvent) {
      event.preventDefault();
    }
    // Some tap three times.
    if (event.type === 'click') {
      last.at = event.timeStamp;
    }
  }
  if (event.type === 'click') {
    meant = null;
  }
}
PARTS.forEach(type => addEventListener(type, stopStray, { capture: true, passive: type.startsWith('touch') }));

addEventListener(
  'click',
  event => {
    if (!isWithoutPointer(event)) {
      const { clientX: x, clientY: y, timeStamp: at } = event;
      const target = event.target as Element;
      last = { hit: target.closest(PRESSABLE) ?? target, x, y, at };
    }
  },
  true,
);
