import { afterNextRender, createEnvironmentInjector, EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { ModalOptions } from '@ionic/core';
import { LayeredHistory } from './layered-history';

/** The kit's popups load with the first of them, not with the first page. What is shown in them can ask for their controller. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly root = inject(EnvironmentInjector);
  private readonly history = inject(LayeredHistory);
  private withControllers: EnvironmentInjector | undefined;

  constructor() {
    document.addEventListener('ionModalWillPresent', ({ target }) => nameByHeading(target as HTMLIonModalElement));
    // The kit calls its popovers modal, but gives them no role that could be.
    document.addEventListener('ionPopoverWillPresent', ({ target }) => ((target as HTMLElement).role = 'dialog'));
    // All of them move there to be shown, some time before they can be seen: who goes back at once doesn't want them any more.
    const opened = new MutationObserver(changes =>
      changes.forEach(({ addedNodes }) => addedNodes.forEach(node => this.closeByWayBack(node))),
    );
    afterNextRender(() => opened.observe(document.querySelector('ion-app')!, { childList: true }));
  }

  async createModal(options: ModalOptions): Promise<HTMLIonModalElement> {
    const { ModalController } = await import('@ionic/angular/modal-controller');
    this.withControllers ??= createEnvironmentInjector([ModalController], this.root);
    return this.withControllers.get(ModalController).create(options);
  }

  /** One of the browser's own. The way back closes it, and a tap beside it. */
  open(dialog: HTMLDialogElement): void {
    dialog.onclick = ({ target, clientX: x, clientY: y }) => {
      const { left, right, top, bottom } = dialog.getBoundingClientRect();
      if (target === dialog && (x < left || x > right || y < top || y > bottom)) {
        dialog.close();
        // The page beside it has been in sight all the time: the next quick tap is meant for it, and no stray one.
        dispatchEvent(new Event('pointercancel'));
      }
    };
    dialog.showModal();
    dialog.addEventListener(
      'close',
      this.history.open(() => dialog.close()),
      { once: true },
    );
  }

  private closeByWayBack(node: Node): void {
    if (node instanceof HTMLElement && node.matches('ion-modal, ion-popover, ion-alert')) {
      const overlay = node as HTMLIonAlertElement;
      const close = async () => {
        // The kit doesn't close what it has yet to show.
        if (!(await overlay.dismiss(undefined, 'backdrop'))) {
          overlay.addEventListener('willPresent', () => void overlay.dismiss(undefined, 'backdrop'), { once: true });
        }
      };
      void overlay.onWillDismiss().then(this.history.open(close));
    }
  }
}

export function closeAllOverlays(): void {
  const overlays = document.querySelectorAll<HTMLIonModalElement>(
    'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-toast',
  );
  overlays.forEach(overlay => void overlay.dismiss(null, 'code'));
  document.querySelectorAll<HTMLDialogElement>('dialog[open]').forEach(dialog => dialog.close());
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
