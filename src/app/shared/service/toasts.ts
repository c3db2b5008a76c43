import { inject, Injector } from '@angular/core';
import type { ToastController } from '@ionic/angular/toast-controller';
import { redactText } from '@shared/connection/redact';

export type ToastLevel = 'success' | 'warning' | 'danger';

type ToastOptions = NonNullable<Parameters<ToastController['create']>[0]>;
export type ToastButton = Exclude<NonNullable<ToastOptions['buttons']>[number], string>;

/** Short messages to the user. None covers the one before: it stands above it. */
export class Toasts {
  private readonly injector = inject(Injector);
  private last: Promise<void> = Promise.resolve();

  /** Plain text; a line break in it is one on the screen. Completes when the message is shown. */
  show(message: string, level: ToastLevel, duration: number, buttons: ToastButton[]): Promise<void> {
    const isShown = this.last.then(() => this.present({ message: redactText(message), color: level, duration, buttons }));
    this.last = isShown.catch(() => undefined);
    return isShown;
  }

  private async present(options: ToastOptions): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toasts = this.injector.get(ToastController);
    const positionAnchor = (await toasts.getTop())?.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper') ?? undefined;
    const toast = await toasts.create({ ...options, positionAnchor, cssClass: 'container' });
    await toast.present();
  }
}
