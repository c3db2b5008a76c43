import { Component, inject, signal, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import alertCircleOutline from 'ionicons-svg/alert-circle-outline.svg' with { loader: 'text' };
import chatbubbleEllipsesOutline from 'ionicons-svg/chatbubble-ellipses-outline.svg' with { loader: 'text' };
import checkmarkCircleOutline from 'ionicons-svg/checkmark-circle-outline.svg' with { loader: 'text' };
import cloudDownloadOutline from 'ionicons-svg/cloud-download-outline.svg' with { loader: 'text' };
import codeWorkingOutline from 'ionicons-svg/code-working-outline.svg' with { loader: 'text' };
import refreshCircleOutline from 'ionicons-svg/refresh-circle-outline.svg' with { loader: 'text' };
import { settings } from '@environments/settings';
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { type LogLine, MAX_LOG_ENTRIES, toLogLine } from '@shared/components/system-log/log-lines';
import { LogList } from '@shared/components/system-log/log-list';
import { ExecuteSystemCommandRequest, HOST } from '@shared/jsonrpc/host';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { redactText } from '@shared/connection/redact';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';
import { MissingSettings } from '../missing-settings';
import { SettingsPage } from '../settings-page';
import { FIXED_COMMANDS, installCommand, versionsCommand } from '../shell-commands';
import { describeVersions, isInstalling, type Output, type Package, readVersions } from './package';

const POLL_MS = 30_000;
const USERNAME = 'root';

/** Updates a site that is too old for update requests, with the package tools of its shell. */
@Component({
  selector: 'ax-system-update-old',
  imports: [GeneratedForm, Icon, IonButton, LogList, MissingSettings, Panel, SettingsPage],
  templateUrl: './package-update.html',
  styleUrl: './package-update.css',
})
export class SystemUpdateOldComponent {
  private readonly service = inject(Service);
  protected readonly edge = ownEdge();

  protected readonly versionsCommand = versionsCommand(settings);
  protected readonly installCommand = installCommand(settings);
  protected readonly asksForPassword = !settings.rootPassword && !!this.versionsCommand;
  protected readonly form = new FormGroup({});
  protected readonly typed = { password: '' };
  protected readonly fields: FormlyFieldConfig[] = [
    {
      key: 'password',
      type: 'input',
      // The browser shall not fill in the user's own login.
      props: { label: 'Passwort des Benutzers „root“', type: 'password', attributes: { autocomplete: 'new-password' } },
    },
  ];
  /** A new record for each try, so that trying the same password again asks again. */
  protected readonly login = signal({ password: settings.rootPassword });

  protected readonly package = signal<Package>({});
  protected readonly isCurrentlyInstalling = signal(false);
  protected readonly logLines = signal<LogLine[]>([]);
  private readonly isFinished = signal(false);

  constructor() {
    addIcons({ alertCircleOutline, chatbubbleEllipsesOutline, checkmarkCircleOutline });
    addIcons({ cloudDownloadOutline, codeWorkingOutline, refreshCircleOutline });
    const isShown = isPageShown();
    pageEffect(onCleanup => {
      const command = this.versionsCommand;
      if (command && isShown() && this.login().password && !this.isFinished()) {
        const poll = () => void Promise.all([this.updateVersions(command), this.readLog()]);
        const timer = setInterval(poll, POLL_MS);
        onCleanup(() => clearInterval(timer));
        untracked(poll);
      }
    });
  }

  protected updatePackage(command: string): Promise<void> {
    this.isCurrentlyInstalling.set(true);
    this.log('INFO', 'Starte Qimo Update');
    return this.run(command, 300);
  }

  private updateVersions(command: string): Promise<void> {
    this.log('INFO', 'Lese Versionen von Qimo');
    return this.run(command, 60, output => {
      this.log('INFO', describeVersions(output));
      this.package.set(readVersions(output, this.edge.version));
      this.isCurrentlyInstalling.set(isInstalling(output));
      if (!this.package().isUpdateAvailable) {
        this.isFinished.set(true);
        this.log('INFO', 'Update abgeschlossen');
      }
    });
  }

  private async readLog(): Promise<void> {
    if (this.isCurrentlyInstalling()) {
      await this.run(FIXED_COMMANDS.updateOutput, 300, ({ stdout }) => stdout.forEach(line => this.log('OTHER', line)));
    }
  }

  /** Whatever goes wrong, also with the output, is a line in the log. */
  private async run(command: string, timeoutSeconds: number, read?: (output: Output) => void): Promise<void> {
    const request = new ExecuteSystemCommandRequest({
      username: USERNAME,
      ...this.login(),
      timeoutSeconds,
      runInBackground: false,
      command,
    });
    try {
      const output = await this.edge.askComponent(this.service.websocket, HOST, request);
      read?.(output);
    } catch (failure) {
      this.log('ERROR', reasonOf(failure, this.service));
    }
  }

  private log(level: 'INFO' | 'ERROR' | 'OTHER', message: string): void {
    const line = toLogLine({ time: new Date().toLocaleString(), level, source: '', message: redactText(message) });
    this.logLines.update(lines => [line, ...lines].slice(0, MAX_LOG_ENTRIES));
  }
}
