import { inject, Injector } from '@angular/core';
import type { ToastOptions } from '@ionic/core';
import { redactText } from '@shared/connection/redact';

export type ToastLevel = 'success' | 'warning' | 'danger';

export type Message = ToastOptions & { readonly message: string };
export type ToastButton = Exclude<NonNullable<ToastOptions['buttons']>[number], string>;

/** Short messages to the user. What belongs together stands together, and older ones make room. */
export class Toasts {
  private readonly injector = inject(Injector);
  private last: Promise<void> = Promise.resolve();
  /** Since the user's last tap. One tap may change several things, of which each has its own message. */
  private readonly fresh = new Set<HTMLIonToastElement>();

  /** Plain text; a line break in it is one on the screen. Completes when the message is shown. */
  show({ message, ...options }: Message): Promise<void> {
    const isShown = this.last.then(() => this.present({ ...options, message: redactText(message) }));
    this.last = isShown.catch(() => undefined);
    return isShown;
  }

  private async present({ position = 'top', ...options }: Message): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toasts = this.injector.get(ToastController);
    await this.makeRoom(options);
    const last = [...document.querySelectorAll('ion-toast')].at(-1);
    const former = last?.position === position ? last.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper') : null;
    const head = position === 'top' ? shownHead() : undefined;
    const toast = await toasts.create({ ...options, position, positionAnchor: former ?? head });
    if (head) {
      standOverTitle(toast, head, !former);
    }
    // On the Escape key the kit closes what came last. What has no number is none of that, and the popup beneath it closes.
    toast.overlayIndex = 0;
    this.fresh.add(toast);
    document.addEventListener('click', () => this.fresh.delete(toast), { capture: true, once: true });
    await toast.present();
  }

  /** The same one stands there once, however often it comes. Others without a level stay until they are closed. */
  private async makeRoom({ color: level, message }: Message): Promise<void> {
    for (const toast of document.querySelectorAll('ion-toast')) {
      if (toast.message === message || (level && toast.color && !this.fresh.has(toast))) {
        toast.animated = false;
        await toast.dismiss();
      }
    }
  }
}

/** Of the popup that lies on top, or of the page. */
function shownHead(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>('.bar, .popup-head')].filter(head => head.getClientRects().length > 0).at(-1);
}

/* In pixels: beside what is near, how far a message of one line reaches up into the head, and what takes longer words without breaks. */
const GAP = 8;
const LINE = 54;
const LEAST_WIDTH = 200;

/**
 * Nobody taps or types where the title is. Between the buttons beside it, a message covers neither the fields nor the buttons that it
 * speaks of. Where they leave no room, it stays below the head.
 */
function standOverTitle(toast: HTMLIonToastElement, head: HTMLElement, isFirst: boolean): void {
  const title = head.querySelector('h1')?.getBoundingClientRect().left ?? NaN;
  const bounds = head.getBoundingClientRect();
  const buttons = [...head.querySelectorAll('a, button')].map(button => button.getBoundingClientRect());
  // The sign in a button is smaller than the button, so that the title begins near its edge.
  const start = Math.max(bounds.left + GAP, ...buttons.map(({ right }) => right).filter(right => right <= title));
  const end = Math.min(bounds.right, ...buttons.map(({ left }) => left).filter(left => left > title)) - GAP;
  if (end - start >= LEAST_WIDTH) {
    toast.style.setProperty('--start', `${start}px`);
    toast.style.setProperty('--end', `${innerWidth - end}px`);
    toast.style.translate = isFirst ? `0 ${-GAP - LINE}px` : '';
  }
}
