import { Component, inject, Injector, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import timeOutline from 'ionicons-svg/time-outline.svg' with { loader: 'text' };
import { startWith, switchMap } from 'rxjs';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Shows a time of day, "HH:mm". A tap brings the wheels to change it. */
@Component({
  selector: 'ax-time-field',
  imports: [Icon],
  template: `
    <button type="button" class="field" aria-haspopup="dialog" [attr.aria-label]="name() + ' ' + (time() ?? '')" (click)="pick($event)">
      <ax-icon name="time-outline" aria-hidden="true" />
      {{ time() }}
    </button>
  `,
  styles: `
    :host {
      flex: none;
    }
    .field {
      min-width: 120px;
      border-radius: var(--ax-radius-chip);
    }
  `,
})
export class TimeFieldComponent {
  readonly control = input.required<FormControl<string | null>>();
  readonly name = input<string>();

  protected readonly time = toSignal(
    toObservable(this.control).pipe(switchMap(control => control.valueChanges.pipe(startWith(control.value)))),
  );
  private readonly injector = inject(Injector);
  private isOpening = false;

  constructor() {
    addIcons({ timeOutline });
  }

  protected async pick(event: Event): Promise<void> {
    if (this.isOpening) {
      return;
    }
    this.isOpening = true;
    try {
      const { showTimePicker } = await import('./time-picker');
      await showTimePicker(this.injector, event, this.control(), this.name());
    } finally {
      this.isOpening = false;
    }
  }
}
