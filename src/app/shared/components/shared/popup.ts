import { inject, Injector, type Type } from '@angular/core';

/** A popup's component, with inputs if it is made from data. */
export type PopupContent = Type<unknown> | { readonly component: Type<unknown>; readonly inputs: Record<string, unknown> };

/** Makes a function that opens a popup. The file of the popup exports it as its default, and is loaded with the first opening. */
export function popup(load: () => Promise<{ default: PopupContent }>, inputs?: () => Record<string, unknown>): () => Promise<void> {
  const injector = inject(Injector);
  let isOpening = false;
  return async () => {
    // A second tap while the first is under way opens nothing more.
    if (isOpening) {
      return;
    }
    isOpening = true;
    try {
      const [{ ModalController }, { default: content }] = await Promise.all([import('@ionic/angular/modal-controller'), load()]);
      const popup = 'component' in content ? content : { component: content, inputs: {} };
      const componentProps = { ...popup.inputs, ...inputs?.() };
      const modal = await injector.get(ModalController).create({ component: popup.component, componentProps });
      await modal.present();
    } finally {
      isOpening = false;
    }
  };
}
