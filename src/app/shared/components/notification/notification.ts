import { Component, effect, inject, input } from '@angular/core';
import { ToastController } from '@ionic/angular/toast-controller';
import { TranslateService } from '@ngx-translate/core';
import { closeOutline } from 'ionicons/icons';

const PREFIX = 'hide-notification-';

/** Tells something at the foot of the page until the user closes it, and never again on this device. */
@Component({ selector: 'ax-notification', template: '' })
export class NotificationComponent {
  /** What is remembered once it has been closed. */
  readonly id = input<string>();
  readonly text = input<string>();

  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);

  constructor() {
    effect(() => {
      const [id, text] = [this.id(), this.text()];
      if (text && !id) {
        console.error('Id needs to be provided');
      } else if (text && localStorage.getItem(PREFIX + id) !== 'true') {
        void this.show(text, PREFIX + id);
      }
    });
  }

  private async show(message: string, key: string): Promise<void> {
    // The kit draws this button itself, and knows none of the client's icons by name.
    const close = { icon: closeOutline, role: 'cancel', htmlAttributes: { 'aria-label': this.translate.instant('General.CLOSE') } };
    const toast = await this.toasts.create({ message, position: 'bottom', buttons: [close] });
    await toast.present();
    // A logout closes it too, unread.
    if ((await toast.onDidDismiss()).role === close.role) {
      localStorage.setItem(key, 'true');
    }
  }
}
