/*
 * Offers three themes in a popup and hands the chosen one back to the caller. askForTheme() opens
 * the popup and waits until it is dismissed; the component holds the choice in a signal and sends
 * it along only when it is saved. Storing or applying the theme is left to the caller.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import { Theme } from '@shared/type/theme';
import type { Overlays } from '@shared/service/overlays';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { addIcons, Icon } from '@shared/components/icon/icon';

const DISPLAY_THEMES = [
  { value: Theme.LIGHT, label: 'General.LIGHT', image: 'assets/img/light-mode-preview.svg', alt: 'Light Mode' },
  { value: Theme.DARK, label: 'General.DARK', image: 'assets/img/dark-mode-preview.svg', alt: 'Dark Mode' },
  { value: Theme.SYSTEM, label: 'General.SYSTEM_THEME', image: 'assets/img/system-mode-preview.svg', alt: 'System Mode' },
];

/** Asks new users once in which colours they want to see the client. */
@Component({
  selector: 'ax-theme-selection-popover',
  imports: [IonButton, Icon, MarkedText, TranslatePipe],
  templateUrl: './theme-popover.html',
  styleUrl: './theme-popover.css',
})
export class ThemePopoverComponent {
  protected readonly displayThemes = DISPLAY_THEMES;
  /**
   * Preselected, so saving without touching anything gives the light theme.
   */
  protected readonly userTheme = signal<string>(Theme.LIGHT);
  private readonly modals = inject(ModalController);

  constructor() {
    addIcons({ closeOutline });
  }

  protected setCurrentTheme(theme: string): void {
    this.userTheme.set(theme);
  }

  protected saveTheme(): void {
    // The shape of this object is what askForTheme() reads; both have to change together.
    void this.modals.dismiss({ selectedTheme: this.userTheme() });
  }

  protected closePopover(): void {
    // Sends no data, which makes askForTheme() give undefined.
    void this.modals.dismiss();
  }
}

/** The chosen theme, or none when the popup was closed without a choice. */
export async function askForTheme(overlays: Overlays): Promise<string | undefined> {
  const modal = await overlays.createModal({ component: ThemePopoverComponent });
  await modal.present();
  // Waits for as long as the popup is open, and so resolves only after one of the dismissals.
  return (await modal.onDidDismiss<{ selectedTheme: string }>()).data?.selectedTheme;
}
