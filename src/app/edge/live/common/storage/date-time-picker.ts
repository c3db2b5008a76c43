import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { formatDate } from '@shared/utils/date-utils';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Asks for a day and a time in the future. Gives them as a local date-time text, or nothing if the user cancels. */
export async function askForDateTime(popovers: PopoverController, value: Date | null): Promise<string | undefined> {
  const popover = await popovers.create({ component: DateTimePickerComponent, componentProps: { value }, showBackdrop: false });
  await popover.present();
  // Not only when it has faded away: a quick tap on "apply" must not miss the new time.
  return (await popover.onWillDismiss<string>()).data;
}

@Component({
  selector: 'ax-date-time-picker',
  imports: [IonButton, IonButtons, IonDatetime, TranslatePipe],
  template: `
    <ion-datetime
      #picker
      presentation="date-time"
      hourCycle="h23"
      [firstDayOfWeek]="1"
      [locale]="locale"
      [min]="min"
      [max]="max"
      [value]="start()"
      [showDefaultTimeLabel]="false"
    >
      <ion-buttons slot="buttons">
        <ion-button (click)="close()">
          <span class="answer">{{ 'General.cancel' | translate }}</span>
        </ion-button>
        <ion-button (click)="choose(picker)">
          <span class="answer">{{ 'General.ok' | translate }}</span>
        </ion-button>
      </ion-buttons>
    </ion-datetime>
  `,
})
class DateTimePickerComponent {
  readonly value = input<Date | null>();

  protected readonly locale = inject(TranslateService).getCurrentLang();
  protected readonly min = toLocalText(new Date());
  protected readonly max = toLocalText(new Date(Date.now() + 365 * DAY_MS));
  /** Without a time to come, the same time tomorrow is a beginning. */
  protected readonly start = computed(() => {
    const value = this.value();
    return toLocalText(value && value > new Date() ? value : new Date(Date.now() + DAY_MS));
  });
  private readonly popovers = inject(PopoverController);

  protected close(localTime?: string): void {
    void this.popovers.dismiss(localTime);
  }

  protected async choose(picker: IonDatetime): Promise<void> {
    await picker.confirm();
    this.close(String(picker.value));
  }
}

function toLocalText(date: Date): string {
  return formatDate(date, 'yyyy-MM-ddTHH:mm');
}
