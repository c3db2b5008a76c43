/*
 * Takes a login, a timeout and a command from a form, sends them to the site's host component and
 * shows what comes back. The fields write into one model; submit copies it, puts the copy on top
 * of the log, sends it and turns either the answer or the failure into the same pair of line
 * lists. So the display has one shape to deal with, whatever happened.
 */
import { Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import codeWorkingOutline from 'ionicons-svg/code-working-outline.svg' with { loader: 'text' };
import listOutline from 'ionicons-svg/list-outline.svg' with { loader: 'text' };
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import timeOutline from 'ionicons-svg/time-outline.svg' with { loader: 'text' };
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { inTime } from '@shared/connection/in-time';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import { ExecuteSystemCommandRequest, HOST, type SystemCommand } from '@shared/jsonrpc/host';
import { ownEdge } from '@shared/open-site/own-edge';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { CommandChoice } from './command-choice';

/** For the way there and back, beside the time that the command may take. */
const ROAD_MS = 30_000;

/** Runs a command in the site's shell and shows what it prints. */
@Component({
  selector: 'ax-system-execute',
  imports: [CommandChoice, GeneratedForm, IonButton, Panel, ReactiveFormsModule, SettingsPage, Waiting],
  templateUrl: './system-execute.html',
  styleUrl: './system-execute.css',
})
export class SystemExecuteComponent {
  private readonly service = inject(Service);
  private readonly edge = ownEdge();

  protected readonly form = new FormGroup({});
  /**
   * The one object that the form edits. The keys of the fields below must be those of
   * SystemCommand, since the model is sent as the request's parameters.
   */
  protected readonly model: SystemCommand = { username: 'root', password: '', timeoutSeconds: 5, runInBackground: false, command: '' };
  protected readonly fields: FormlyFieldConfig[] = [
    { key: 'username', type: 'input', props: { label: 'Username' } },
    // The browser shall not fill in the user's own login.
    { key: 'password', type: 'input', props: { label: 'Password', type: 'password', attributes: { autocomplete: 'new-password' } } },
    { key: 'timeoutSeconds', type: 'integer', props: { label: 'Timeout' } },
    { key: 'runInBackground', type: 'toggle', props: { label: 'Run in background' } },
    { key: 'command', type: 'textarea', className: 'command', props: { label: 'Command' } },
  ];

  /**
   * Null before the first command, and again from the moment a new one is sent until it is
   * answered or fails.
   */
  protected readonly output = signal<{ stdout: string[]; stderr: string[] } | null>(null);
  /** The newest first. */
  protected readonly commandLogs = signal<SystemCommand[]>([]);

  constructor() {
    addIcons({ codeWorkingOutline, listOutline, playOutline, timeOutline });
  }

  protected readonly toText = JSON.stringify;
  /** A long command doesn't hold up another one. */
  protected readonly submit = oneAtATime(async (_command: string) => {
    // Nothing is sent, logged or cleared while the form is invalid, so the last output stays where
    // it is.
    if (this.form.invalid) {
      this.service.refuse('General.inputNotValid');
      return;
    }
    // A copy, so that later typing in the form changes neither the log entry nor the request.
    // Number makes sure that the sum below adds: with a timeout of 5 it is 5 * 1000 + 30000, so
    // the answer has 35 seconds, while a text from the input would also go to the site as a text.
    const command = { ...this.model, timeoutSeconds: Number(this.model.timeoutSeconds) };
    this.output.set(null);
    // Logged before it is sent, so that a command that fails or is never answered is in the list
    // too. A new array is made, as the signal wouldn't notice a change within the old one.
    this.commandLogs.update(commands => [command, ...commands]);
    try {
      const answer = this.edge.askComponent(this.service.websocket, HOST, new ExecuteSystemCommandRequest(command));
      // A command that restarts the site takes its answer along.
      const { stdout, stderr } = await inTime(answer, command.timeoutSeconds * 1000 + ROAD_MS);
      // A command that prints nothing still gets one empty line, which tells its result from that
      // of a failure, where stdout has no lines.
      this.output.set({ stdout: stdout.length > 0 ? stdout : [''], stderr });
    } catch (failure) {
      // It may have run: it isn't to be sent again without a look.
      const isUncertain = failure instanceof ConnectionLostError;
      const reason = isUncertain ? this.service.translate.instant('General.CHANGE_UNCERTAIN') : reasonOf(failure, this.service);
      // Failures are shown as error output, in the place where the user looks for the result, and
      // don't leave submit as a rejection.
      this.output.set({ stdout: [], stderr: ['Error executing system command:', reason] });
    }
  });
}
