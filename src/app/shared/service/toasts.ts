import { inject, Injector } from '@angular/core';
import type { ToastOptions } from '@ionic/core';
import { redactText } from '@shared/connection/redact';

export type ToastLevel = 'success' | 'warning' | 'danger';

export type Message = ToastOptions & { readonly message: string };
export type ToastButton = Exclude<NonNullable<ToastOptions['buttons']>[number], string>;

/** Short messages to the user. None covers the one before: it stands beside it. The same one stands there once, however often it comes. */
export class Toasts {
  private readonly injector = inject(Injector);
  private last: Promise<void> = Promise.resolve();

  /** Plain text; a line break in it is one on the screen. Completes when the message is shown. */
  show({ message, ...options }: Message): Promise<void> {
    const isShown = this.last.then(() => this.present({ ...options, message: redactText(message) }));
    this.last = isShown.catch(() => undefined);
    return isShown;
  }

  private async present({ position = freePlace(), ...options }: Message): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toasts = this.injector.get(ToastController);
    await removeToast(options.message);
    const last = await toasts.getTop();
    const former = last?.position === position ? last.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper') : null;
    const positionAnchor = former ?? (position === 'top' ? shownHead() : undefined);
    const toast = await toasts.create({ ...options, position, positionAnchor });
    await toast.present();
  }
}

async function removeToast(message: string): Promise<void> {
  const toast = [...document.querySelectorAll('ion-toast')].find(shown => shown.message === message);
  if (toast) {
    toast.animated = false;
    await toast.dismiss();
  }
}

/** A message covers neither the list nor the buttons that it speaks of: those of a page end below, a popup is closed above. */
function freePlace(): 'top' | 'bottom' {
  return document.querySelector('ion-modal.show-modal') ? 'bottom' : 'top';
}

/** The way back stays free too. */
function shownHead(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>('.bar')].find(bar => bar.checkVisibility());
}
