import { createEnvironmentInjector, EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { ModalOptions } from '@ionic/core';

/** The kit's popups load with the first of them, not with the first page. What is shown in them can ask for their controller. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly root = inject(EnvironmentInjector);
  private withControllers: EnvironmentInjector | undefined;

  constructor() {
    document.addEventListener('ionModalWillPresent', ({ target }) => nameByHeading(target as HTMLIonModalElement));
    // The kit calls its popovers modal, but gives them no role that could be.
    document.addEventListener('ionPopoverWillPresent', ({ target }) => ((target as HTMLElement).role = 'dialog'));
    addEventListener('popstate', closeWithPage);
  }

  async createModal(options: ModalOptions): Promise<HTMLIonModalElement> {
    const { ModalController } = await import('@ionic/angular/modal-controller');
    this.withControllers ??= createEnvironmentInjector([ModalController], this.root);
    return this.withControllers.get(ModalController).create(options);
  }
}

export function closeAllOverlays(): void {
  const overlays = document.querySelectorAll<HTMLIonModalElement>(
    'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-toast',
  );
  overlays.forEach(overlay => void overlay.dismiss(null, 'code'));
}

/** They don't stand in their page, and would outlive it when the browser goes back. */
function closeWithPage(): void {
  for (const overlay of document.querySelectorAll<HTMLIonAlertElement>('ion-modal, ion-popover, ion-alert')) {
    void overlay.dismiss?.(undefined, 'backdrop');
  }
}

/** Whoever has opened it. The heading may come after the dialog, and change while it is open. */
function nameByHeading(dialog: HTMLIonModalElement): void {
  let name: string | undefined;
  const follow = () => {
    const heading = dialog.querySelector('h1, h2')?.textContent?.trim();
    if (heading && heading !== name) {
      name = heading;
      // The kit hands a label on to the element with the role only once, before there is any content.
      dialog.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', heading);
    }
  };
  const observer = new MutationObserver(follow);
  observer.observe(dialog, { subtree: true, childList: true, characterData: true });
  void dialog.onDidDismiss().then(() => observer.disconnect());
  follow();
}
