import { effect, inject, Injectable, signal, untracked } from '@angular/core';
import { environment } from '@environments/environment';
import { UpdateUserSettingsRequest } from '@shared/jsonrpc/backend';
import { JsonrpcResponseSuccess } from '@shared/jsonrpc/base';
import { Theme, updateTheme } from '@shared/type/theme';
import type { User } from '@shared/type/user';
import { Overlays } from './overlays';
import { Service } from './service';

/** The logged-in user and the colours in which the client is shown. */
@Injectable({ providedIn: 'root' })
export class UserService {
  static readonly DEFAULT_THEME = Theme.LIGHT;

  readonly currentUser = signal<User | null>(null);

  private readonly service = inject(Service);
  private readonly overlays = inject(Overlays);
  private isAsking = false;

  constructor() {
    effect(() => {
      const user = this.currentUser();
      if (user) {
        untracked(() => this.showThemeSelection(user));
      }
    });
  }

  /** The choice on the user page. */
  async selectTheme(theme: string | null | undefined): Promise<void> {
    if (this.currentUser() && theme) {
      this.updateCurrentUser(theme);
      await this.finalizeThemeSelection(theme);
    }
  }

  getTheme(user: User | null): string | null {
    return environment.backend === 'Ardenix Edge' ? localStorage.getItem('THEME') : (user?.getThemeFromSettings() ?? null);
  }

  /** For an Edge there is nothing to save: it keeps no settings for its users. */
  async updateUserSettings(settings: Record<string, unknown>): Promise<JsonrpcResponseSuccess> {
    const request = new UpdateUserSettingsRequest({ settings });
    return environment.backend === 'Ardenix Edge'
      ? new JsonrpcResponseSuccess(request.id, {})
      : this.service.websocket.sendSafeRequest(request);
  }

  private showThemeSelection(user: User): void {
    if (environment.theme !== 'TIRVANE') {
      return;
    }
    const theme = this.getTheme(user);
    if (theme) {
      this.applyTheme(theme);
    } else if (!this.isAsking) {
      void this.showModal(user);
    }
  }

  private async showModal({ id }: User): Promise<void> {
    this.isAsking = true;
    try {
      const { askForTheme } = await import('@shared/components/theme-popover/theme-popover');
      const theme = (await askForTheme(this.overlays)) ?? UserService.DEFAULT_THEME;
      // A logout closes the popup too. Then nobody has chosen anything, least of all the next user.
      if (this.currentUser()?.id === id) {
        await this.finalizeThemeSelection(theme);
      }
    } finally {
      this.isAsking = false;
    }
  }

  private async finalizeThemeSelection(theme: string): Promise<void> {
    // The Backend replaces all settings by those that it gets.
    await this.updateUserSettings({ ...this.currentUser()?.settings, theme });
    this.updateCurrentUser(theme);
    this.applyTheme(theme);
  }

  /** The next start on this device begins with the same colours, before anybody is logged in. */
  private applyTheme(theme: string): void {
    localStorage.setItem('THEME', theme);
    updateTheme(theme);
  }

  private updateCurrentUser(theme: string): void {
    const user = this.currentUser();
    if (user) {
      user.settings = { ...user.settings, theme };
    }
  }
}
