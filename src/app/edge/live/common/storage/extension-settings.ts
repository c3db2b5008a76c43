/*
 * Lets the user prepare a storage system for more batteries and choose the time for it. Entries go
 * into the form group of the settings handed in, and nothing is sent from here: the popup that
 * owns the settings writes them. The explaining text is worked out from those entries and the live
 * channels together.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';
import alertCircleOutline from 'ionicons-svg/alert-circle-outline.svg' with { loader: 'text' };
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import calendarOutline from 'ionicons-svg/calendar-outline.svg' with { loader: 'text' };
import flashOutline from 'ionicons-svg/flash-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import type { ChannelValues } from '@shared/type/channel-value';
import type { Edge } from '@shared/edge/edge';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { HelpLinkComponent } from '@shared/components/modal/help-link';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { formatToISOZonedDateTime } from '@shared/utils/date-time-utils';
import { formatDate } from '@shared/utils/date-utils';
import { getPlanText, toDate } from './extension-plan';
import type { ComponentSettings } from './storage-settings';
import { addIcons, Icon } from '@shared/components/icon/icon';

// Older sites can't be told when to start.
const PLANNING_VERSION = '2023.2.5';

/** Prepares a storage system for more batteries: at once, or in time for a date. */
@Component({
  selector: 'ax-extension-settings',
  imports: [...MODAL_COMPONENTS, HelpLinkComponent, Icon, MarkedText, RouterLink, TranslatePipe],
  templateUrl: './extension-settings.html',
  styleUrl: './extension-settings.css',
  providers: [PopoverController],
})
export class ExtensionSettingsComponent {
  readonly edge = input.required<Edge>();
  readonly settings = input.required<ComponentSettings>();
  readonly channels = input.required<ChannelValues>();

  protected readonly instructions = environment.links.COMMON_STORAGE_MODAL_BATTERY_REFERENCING;
  protected readonly canPlan = computed(() => this.edge().isVersionAtLeast(PLANNING_VERSION));
  /**
   * Null while targetTime holds no readable date, otherwise the day and the time as separate
   * texts.
   */
  protected readonly target = computed(() => {
    const target = toDate(this.settings().values()['targetTime']);
    return target && { date: formatDate(target, 'dd.MM.yyyy'), time: formatDate(target, 'HH:mm') };
  });
  /**
   * Calculated again when the settings or the channels change, and the current time is taken anew
   * each time.
   */
  protected readonly planText = computed(() => {
    const settings = this.settings();
    // The plan asks for bare channel names, so the component is put in front: _PropertyTargetSoc
    // of ctrl0 is looked up as ctrl0/_PropertyTargetSoc.
    return getPlanText(settings.values(), id => this.channels()[`${settings.componentId}/${id}`], new Date());
  });

  private readonly modals = inject(ModalController);
  /**
   * Injected here and handed on, because askForDateTime is a plain function called after an await,
   * where inject() doesn't work.
   */
  private readonly popovers = inject(PopoverController);
  private isChoosing = false;

  constructor() {
    addIcons({ alertCircleOutline, arrowForwardOutline, calendarOutline, flashOutline });
  }

  protected close(): void {
    void this.modals.dismiss();
  }

  protected async chooseTargetTime(): Promise<void> {
    // A second tap while the picker is on its way opens no second one.
    if (this.isChoosing) {
      return;
    }
    // Has to be set before the first await, since a second tap can be handled as soon as this
    // method waits.
    this.isChoosing = true;
    try {
      const control = this.settings().group.controls['targetTime'];
      const { askForDateTime } = await import('./date-time-picker');
      const localTime = await askForDateTime(this.popovers, toDate(control.value));
      // Cancelling gives undefined, and then the control keeps its value and its state.
      if (localTime) {
        control.setValue(formatToISOZonedDateTime(localTime));
        // Setting a value from code doesn't mark a control as changed. Without this,
        // StorageSettings would neither send the new time nor keep it when the site's values come
        // in.
        control.markAsDirty();
      }
    } finally {
      // Also reached when loading or opening the picker fails. Otherwise no later tap could open
      // it.
      this.isChoosing = false;
    }
  }
}
