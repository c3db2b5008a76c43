/*
 * Offers the entries of COMMANDS as radio buttons and emits the shell text of the chosen one. A
 * choice sets one signal; from it follow a new form, its fields and an empty model, and an effect
 * then builds the text again after each change of that form. Before the first choice nothing is
 * emitted.
 */
import { Component, computed, effect, output, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { startWith } from 'rxjs';
import { GeneratedForm } from '@shared/components/form/form';
import { MissingSettings } from '../missing-settings';
import { type CommandInputs, COMMANDS } from './predefined-commands';

/** The usual commands to choose from. Each change tells the text of the chosen one, which is empty until its inputs are right. */
@Component({
  selector: 'ax-command-choice',
  imports: [GeneratedForm, IonRadio, IonRadioGroup, MissingSettings],
  template: `
    <ion-radio-group aria-label="Predefined Commands" (ionChange)="choose($event)">
      @for (entry of commands; track entry[0]) {
        <ion-radio labelPlacement="end" justify="start" [value]="entry[0]">{{ entry[1].label }}</ion-radio>
        @if (entry[0] === predefined() && inputs().fields; as fields) {
          <div class="inputs">
            <ax-form [form]="inputs().form" [fields]="fields" [model]="inputs().model" />
            @if (entry[0] === 'branch') {
              <ax-missing-settings />
            }
          </div>
        }
      }
    </ion-radio-group>
  `,
  styles: `
    ion-radio {
      display: flex;
      min-height: var(--ax-touch);
      color: var(--ion-text-color);
    }
    ion-radio::part(label) {
      white-space: normal;
    }
    .inputs {
      display: grid;
      gap: var(--ax-space-2);
      padding: 0 0 var(--ax-space-2) 36px;
    }
  `,
})
export class CommandChoice {
  readonly built = output<string>();

  /**
   * The entries keep the order in which COMMANDS lists them, and the key of each is the value of
   * its radio button.
   */
  protected readonly commands = Object.entries(COMMANDS);
  protected readonly predefined = signal('');
  /** Each choice starts afresh. */
  protected readonly inputs = computed(() => ({
    form: new FormGroup({}),
    fields: COMMANDS[this.predefined()]?.fields?.(),
    model: {} as CommandInputs,
  }));

  constructor() {
    effect(onCleanup => {
      // Both signals are read here, outside the subscription, so that the effect runs again with
      // each new choice.
      const [command, { form, model }] = [COMMANDS[this.predefined()], this.inputs()];
      if (command) {
        // The null from startWith builds once right away. A command without inputs, such as a
        // restart, has no other occasion to be emitted.
        const changes = form.valueChanges.pipe(startWith(null)).subscribe(() => this.built.emit(command.build(model) ?? ''));
        // Ends the subscription to the previous form, so that it can't emit its command after
        // another one was chosen.
        onCleanup(() => changes.unsubscribe());
      }
    });
  }

  protected choose({ target, currentTarget, detail }: CustomEvent<{ value: string }>): void {
    // The changes of a command's inputs pass here too.
    if (target === currentTarget) {
      this.predefined.set(detail.value);
    }
  }
}
