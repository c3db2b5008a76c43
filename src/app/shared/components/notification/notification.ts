import { Component, effect, inject, input } from '@angular/core';
import { ToastController } from '@ionic/angular/toast-controller';
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';

const PREFIX = 'hide-notification-';

/** Tells something at the foot of the page until the user closes it, and never again on this device. */
@Component({ selector: 'ax-notification', template: '' })
export class NotificationComponent {
  /** What is remembered once it has been closed. */
  readonly id = input.required<string>();
  readonly text = input<string>();

  private readonly toasts = inject(ToastController);

  constructor() {
    addIcons({ closeOutline });
    effect(() => {
      const text = this.text();
      const key = PREFIX + this.id();
      if (text && localStorage.getItem(key) !== 'true') {
        void this.show(text, key);
      }
    });
  }

  private async show(message: string, key: string): Promise<void> {
    const toast = await this.toasts.create({ message, position: 'bottom', buttons: [{ icon: 'close-outline', role: 'cancel' }] });
    await toast.present();
    await toast.onDidDismiss();
    localStorage.setItem(key, 'true');
  }
}
