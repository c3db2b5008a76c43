import { toSignal } from '@angular/core/rxjs-interop';
import type { ConfigOption, FieldType } from '@ngx-formly/core';
import { fromEvent, map, merge } from 'rxjs';

/**
 * A field tells what is wrong once it is left. When it is left by a press elsewhere, it waits for the end of that press:
 * its message would push the button away from under the pointer, and the click would be lost.
 */
export function showErrorsAfterPress(): ConfigOption {
  const events = ['pointerdown', 'pointerup', 'pointercancel'].map(type => fromEvent<PointerEvent>(window, type, { capture: true }));
  const isPressed = toSignal(merge(...events).pipe(map(({ type, button }) => type === 'pointerdown' && button === 0)));
  const wasShown = new WeakMap<object, boolean>();

  function showError({ field, formControl, options }: FieldType): boolean {
    const isDue = formControl?.invalid && (formControl.touched || options.parentForm?.submitted || field.validation?.show);
    const isShown = !!isDue && (!!wasShown.get(field) || !isPressed());
    wasShown.set(field, isShown);
    return isShown;
  }
  return { extras: { showError } };
}
