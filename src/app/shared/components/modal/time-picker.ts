import {
  Component,
  computed,
  createEnvironmentInjector,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  inject,
  type Injector,
  input,
} from '@angular/core';
import type { FormControl } from '@angular/forms';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { PopoverController } from '@ionic/angular/popover-controller';

/** Wheels for hours and minutes beside what was tapped. Each turn changes the control; a tap outside closes them. */
export async function showTimePicker(opener: Injector, event: Event, control: FormControl<string | null>, name = ''): Promise<void> {
  const popovers = createEnvironmentInjector([PopoverController], opener.get(EnvironmentInjector)).get(PopoverController);
  const openerLife = opener.get(DestroyRef);
  const popover = await popovers.create({
    component: TimePickerComponent,
    componentProps: { control },
    event,
    showBackdrop: false,
    cssClass: 'time-picker',
    htmlAttributes: { role: 'dialog', 'aria-label': name },
  });
  await popover.present();
  if (openerLife.destroyed) {
    await popover.dismiss();
  } else {
    void popover.onDidDismiss().then(openerLife.onDestroy(() => void popover.dismiss()));
  }
}

@Component({
  selector: 'ax-time-picker',
  imports: [IonDatetime],
  template: `<ion-datetime presentation="time" hourCycle="h23" [value]="start()" (ionChange)="choose($event.detail.value)" />`,
  host: {
    '(pointerdown)': 'tapped = null',
    '(wheel)': 'tapped = null',
    '(keydown)': 'tapped = null',
    '(input)': 'tapped = null',
  },
})
class TimePickerComponent {
  readonly control = input.required<FormControl<string | null>>();

  /** The wheels don't understand "7:30". */
  protected readonly start = computed(() => /^\d\d?:\d\d/.exec(this.control().value ?? '')?.[0].padStart(5, '0') ?? '00:00');

  /** The number that was tapped, until the user touches the wheels again. */
  protected tapped: HTMLIonPickerColumnOptionElement | null = null;

  constructor() {
    const host: HTMLElement = inject(ElementRef).nativeElement;
    host.addEventListener('click', event => this.noteTap(event), { capture: true });
    host.addEventListener('ionChange', event => this.keepTap(event), { capture: true });
  }

  private noteTap(event: Event): void {
    const path = event.composedPath() as Partial<Element>[];
    this.tapped = (path.find(({ localName }) => localName === 'ion-picker-column-option') as typeof this.tapped) ?? null;
  }

  /**
   * A wheel that has stood for a quarter of a second reports the number in its middle. After a tap, that is another one if the wheel
   * was still coming to rest, or if a slow device stalls it on its way.
   */
  private keepTap(event: Event): void {
    const wheel = this.tapped?.closest('ion-picker-column');
    if (wheel && wheel === event.composedPath()[0] && wheel.value !== this.tapped!.value) {
      event.stopPropagation();
      wheel.value = this.tapped!.value;
    }
  }

  protected choose(value: unknown): void {
    const time = /\d\d:\d\d/.exec(String(value))?.[0];
    if (time) {
      this.control().markAsDirty();
      this.control().setValue(time);
    }
  }
}
