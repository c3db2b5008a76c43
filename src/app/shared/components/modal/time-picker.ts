import { Component, computed, createEnvironmentInjector, DestroyRef, EnvironmentInjector, type Injector, input } from '@angular/core';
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
})
class TimePickerComponent {
  readonly control = input.required<FormControl<string | null>>();

  /** The wheels don't understand "7:30". */
  protected readonly start = computed(() => /^\d\d?:\d\d/.exec(this.control().value ?? '')?.[0].padStart(5, '0') ?? '00:00');

  protected choose(value: unknown): void {
    const time = /\d\d:\d\d/.exec(String(value))?.[0];
    if (time) {
      this.control().markAsDirty();
      this.control().setValue(time);
    }
  }
}
