/*
 * Lets the user choose language and theme, and switches the debug mode. A language takes effect in
 * steps: its texts load, then `speak` stores it, switches the client and tells the Backend, while
 * `ChangeReporter` gets the outcome. Theme and debug mode apply at once, without waiting for
 * anything. What is shown follows the current user and the language in use, so a new login updates
 * it.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import optionsOutline from 'ionicons-svg/options-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { inTime } from '@shared/connection/in-time';
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { UpdateUserLanguageRequest } from '@shared/jsonrpc/backend';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { UserService } from '@shared/service/user.service';
import { Language } from '@shared/type/language';
import { Role } from '@shared/type/role';
import { Theme } from '@shared/type/theme';
import { addIcons } from '@shared/components/icon/icon';

/** Of several languages that are chosen while their texts load, the last one counts. */
let lastChosen: Language;

/** Language and colours of the client, and what administrators may see of its work. */
@Component({
  selector: 'ax-general-settings',
  imports: [FlatWidgetComponent, IonCheckbox, IonSelect, IonSelectOption, TranslatePipe],
  templateUrl: './general-settings.html',
  styleUrl: './general-settings.css',
})
export class GeneralSettings {
  private readonly service = inject(Service);
  private readonly userService = inject(UserService);
  private readonly changes = inject(ChangeReporter);

  protected readonly languages = Language.ALL;
  protected readonly themes = [
    { key: 'Light', value: Theme.LIGHT },
    { key: 'Dark', value: Theme.DARK },
    { key: 'System', value: Theme.SYSTEM },
  ];
  protected readonly environment = environment;
  protected readonly isEdge = environment.backend === 'Ardenix Edge';

  /** Also a new login can change it. */
  protected readonly currentLanguage = computed(() => Language.getByKey(this.service.translate.currentLang()));
  /**
   * Can be set by `setTheme`, but starts anew from the user's settings whenever the current user
   * changes. Without a user it holds no theme.
   */
  protected readonly userTheme = linkedSignal(() => {
    const user = this.userService.currentUser();
    return user && (user.getThemeFromSettings() ?? UserService.DEFAULT_THEME);
  });
  /**
   * False without a user.
   */
  protected readonly isAtLeastAdmin = computed(() => this.userService.currentUser()?.isAtLeast(Role.ADMIN) ?? false);

  constructor() {
    addIcons({ optionsOutline });
  }

  protected async setLanguage(language: Language, select: IonSelect): Promise<void> {
    // Noted before the wait, to be compared with whoever is logged in afterwards.
    const userId = this.userService.currentUser()?.id;
    // Has to be set before the first `await`, so that an earlier call still waiting sees the later
    // choice.
    lastChosen = language;
    // With its texts at hand, the outcome is told in the new language too.
    const texts = inTime(Promise.resolve(language.json()));
    // Only waits here. A failure is swallowed for the moment, but the same promise goes into the
    // report below and fails there.
    await texts.catch(() => null);
    // Texts that come late don't undo a later choice, nor are they for whoever has logged in since.
    if (language === lastChosen && userId === this.userService.currentUser()?.id) {
      // If the texts failed, `speak` is never called and the old language stays.
      await this.changes.report(texts.then(() => this.speak(language)));
      // Puts the select back to the language in use, which after failed texts is still the old
      // one.
      select.value = this.currentLanguage();
    }
  }

  /**
   * The request comes last, so the client already speaks the new language when the Backend refuses
   * it or can't be reached.
   */
  private async speak(language: Language): Promise<void> {
    language.store();
    localStorage.removeItem('DEMO_LANGUAGE');
    this.service.setLang(language);
    await this.service.websocket.sendRequest(new UpdateUserLanguageRequest({ language: language.key }));
  }

  protected setTheme(theme: string): void {
    // Shows the choice right away; the call below is not awaited.
    this.userTheme.set(theme);
    void this.userService.selectTheme(theme);
  }

  protected toggleDebugMode(event: CustomEvent<{ checked: boolean }>): void {
    // Changes the shared `environment` object itself, so other code that reads it later sees the
    // new value. The storage keeps it as the text "true" or "false".
    environment.debugMode = event.detail.checked;
    localStorage.setItem('DEBUGMODE', String(event.detail.checked));
  }
}
