import { createEnvironmentInjector, EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { ModalOptions } from '@ionic/core';

/** The kit's popups load with the first of them, not with the first page. What is shown in them can ask for their controller. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly root = inject(EnvironmentInjector);
  private withControllers: EnvironmentInjector | undefined;

  async createModal(options: ModalOptions): Promise<HTMLIonModalElement> {
    const { ModalController } = await import('@ionic/angular/modal-controller');
    this.withControllers ??= createEnvironmentInjector([ModalController], this.root);
    return this.withControllers.get(ModalController).create(options);
  }
}
