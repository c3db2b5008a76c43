import { effect, EnvironmentInjector, inject, type Type } from '@angular/core';
import { Overlays } from '@shared/service/overlays';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';

/** A popup's component, with inputs if it is made from data. */
export type PopupContent = Type<unknown> | { readonly component: Type<unknown>; readonly inputs: Record<string, unknown> };

/** Of several that are asked for while they load, the last one opens. */
let lastAskedFor: unknown;

/**
 * Makes a function that opens a popup. The file of the popup exports it as its default, and is loaded with the first opening.
 * Who leaves the site with the browser's back button leaves its popup too, and can't change another site with it.
 */
export function popup(load: () => Promise<{ default: PopupContent }>, inputs?: () => Record<string, unknown>): () => Promise<void> {
  const injector = inject(EnvironmentInjector);
  const overlays = inject(Overlays);
  const { currentEdge } = inject(Service);
  const open = oneAtATime(async () => {
    const edge = currentEdge();
    // The kit's part, too: until all is there, people may tap another card.
    const [{ default: content }] = await Promise.all([load(), import('@ionic/angular/modal-controller')]);
    if (currentEdge() !== edge || lastAskedFor !== open) {
      return;
    }
    const { component, inputs: ownInputs } = 'component' in content ? content : { component: content, inputs: {} };
    const modal = await overlays.createModal({ component, componentProps: { ...ownInputs, ...inputs?.() } });
    const closeWithSite = () => {
      if (currentEdge() !== edge) {
        void modal.dismiss();
      }
    };
    const closing = effect(closeWithSite, { injector });
    void modal.onDidDismiss().then(() => closing.destroy());
    await modal.present();
  });
  return () => {
    lastAskedFor = open;
    return open();
  };
}
