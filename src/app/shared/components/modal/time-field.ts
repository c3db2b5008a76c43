/*
 * Shows the value of a form control as a button with a clock icon and lets a popover change it.
 * The value reaches the button one way only: Angular calls `writeValue`, which sets the signal
 * that the template reads. A tap hands the control itself to the popover, and what is set there
 * comes back through `writeValue`.
 */
import { Component, inject, Injector, input, signal } from '@angular/core';
import { type ControlValueAccessor, type FormControl, NgControl } from '@angular/forms';
import timeOutline from 'ionicons-svg/time-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Shows the time of day, "HH:mm", that its control holds. A tap brings the wheels to change it. */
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
export class TimeFieldComponent implements ControlValueAccessor {
  readonly name = input<string>();

  protected readonly time = signal<string | null>(null);
  private readonly ngControl = inject(NgControl, { self: true });
  private readonly injector = inject(Injector);
  private isOpening = false;

  constructor() {
    addIcons({ timeOutline });
    // Set by hand because a provider for NG_VALUE_ACCESSOR would need this component while
    // NgControl, injected here, is still being created: a circular dependency.
    this.ngControl.valueAccessor = this;
  }

  writeValue(time: string | null): void {
    this.time.set(time);
  }

  registerOnChange(): void {
    // The wheels set the control themselves.
  }

  registerOnTouched(): void {
    // Nobody asks for it.
  }

  protected async pick(event: Event): Promise<void> {
    if (this.isOpening) {
      return;
    }
    // Taken before the first await, so a second tap while the code loads or the popover opens does
    // nothing. It is freed once the popover is presented, not when it closes, and also if the
    // import fails.
    this.isOpening = true;
    try {
      const { showTimePicker } = await import('./time-picker');
      await showTimePicker(this.injector, event, this.ngControl.control as FormControl, this.name());
    } finally {
      this.isOpening = false;
    }
  }
}
