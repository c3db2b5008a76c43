import { afterRenderEffect, Component, computed, type ElementRef, inject, input, linkedSignal, viewChild } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import checkmarkCircleOutline from 'ionicons-svg/checkmark-circle-outline.svg' with { loader: 'text' };
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import helpCircleOutline from 'ionicons-svg/help-circle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { isOutdated } from '@shared/open-site/outdated';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { assertIsDefined } from '@shared/utils/assertion-utils';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { HelpButtonComponent } from './help-button';
import type { SettingsForm } from './settings-form';
import { addIcons, Icon } from '@shared/components/icon/icon';

export interface ToolbarButton {
  readonly url: string;
  readonly icon?: { readonly name?: string; readonly color?: string; readonly size?: string };
  readonly callback?: () => void;
}

/** The frame of every popup: a title, the lines, and one button that writes all changed settings at once. */
@Component({
  selector: 'ax-modal',
  imports: [HelpButtonComponent, Icon, TranslatePipe],
  templateUrl: './modal.html',
  // As an attribute, the title would also appear as the browser's tooltip, and where it is a key, as that key.
  host: { class: 'popup', '[class]': `'ion-color-' + color()`, '[attr.title]': 'null' },
})
export class ModalComponent {
  /** A text or its key. By itself the component's alias, which is never taken for a key. */
  readonly title = input('');
  /** The source that the popup is about, as in the cards. */
  readonly color = input('normal');
  readonly component = input<EdgeComponent>();
  /** The settings that the popup changes. Their names are those of the component's properties. */
  readonly settings = input<SettingsForm | null>(null);
  /** For popups with a way of their own to write them. */
  readonly apply = input<() => Promise<void>>();
  /** What the close button does on a page, where there is no popup to close. */
  readonly dismiss = input<() => unknown>();
  readonly toolbarButtons = input<ToolbarButton | readonly ToolbarButton[]>([]);
  readonly helpKey = input<string>();

  protected readonly buttons = computed(() => [this.toolbarButtons()].flat() as ToolbarButton[]);
  protected readonly applyChanges = oneAtATime(() => (this.apply() ?? this.writeForm)());
  /** Once there, it stays until the popup closes: else the last line would slide under the finger that applies. */
  protected readonly hasStrip = linkedSignal<boolean, boolean>({
    source: () => !!this.settings()?.isDirty(),
    computation: (isDirty, former) => isDirty || !!former?.value,
  });
  protected readonly isLocked = computed(() => this.applyChanges.isRunning() && !!this.settings()?.isLockedWhileWriting);
  private readonly modals = inject(ModalController);
  private readonly service = inject(Service);
  /** The page beneath tells it, too, but can't be seen. */
  protected readonly isSiteOffline = computed(() => this.service.currentEdge()?.isOnline === false);
  protected readonly areValuesOld = isOutdated(() => this.service.currentEdge()?.valuesAt() ?? null);
  protected readonly names = { edgeShortName: environment.edgeShortName };
  private readonly changes = inject(ChangeReporter);
  protected touched: EventTarget | null = null;
  private readonly heading = viewChild<ElementRef<HTMLElement>>('heading');

  constructor() {
    addIcons({ checkmarkCircleOutline, closeOutline, helpCircleOutline });
    // The button takes a strip of the lines. It must not cover what was changed.
    afterRenderEffect(() => {
      if (this.settings()?.isDirty()) {
        const focused = document.activeElement;
        const touched = this.touched as Element | null;
        // The buttons of a choice leave the focus to the lines around them.
        (focused?.contains(touched) ? touched : focused)?.scrollIntoView({ block: 'nearest' });
      } else if (this.hasStrip() && document.activeElement === document.body) {
        // The button that had the focus is gone.
        this.heading()?.nativeElement.focus({ preventScroll: true });
      }
    });
  }

  protected close(): void {
    void (this.dismiss() ?? (() => this.modals.dismiss()))();
  }

  private readonly writeForm = async (): Promise<void> => {
    const settings = this.settings();
    const component = this.component();
    const edge = this.service.currentEdge();
    assertIsDefined(edge);
    assertIsDefined(component);
    const objection = settings?.objection(edge);
    if (objection) {
      this.service.refuse(objection);
      return;
    }
    await settings?.write(changes => edge.changeProperties(this.service.websocket, component.id, changes), this.changes);
  };
}
