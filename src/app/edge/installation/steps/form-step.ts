import { Component, computed, Directive, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { GeneratedForm } from '@shared/components/form/form';
import type { AbstractIbn } from '../abstract-ibn';
import type { StorageSystemIbn } from '../systems/storage-system-ibn';
import { InstallationViewComponent } from './installation-view';
import { Step } from './step';

export interface Question<T> {
  /** The form edits it in place. Where it is a record of the model, what is typed outlives Back, a reload and a lost connection. */
  record: T;
  fields: FormlyFieldConfig[];
}

/** A step that asks with one form. It says what it asks and where the answer goes; its template is an `ax-form-step`. */
@Directive()
export abstract class FormStep<T extends object, Ibn extends AbstractIbn = StorageSystemIbn> extends Step<Ibn> implements OnInit {
  protected readonly translate = inject(TranslateService);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly form = new FormGroup({});
  readonly question = signal<Question<T> | null>(null);
  private readonly lastEdit = toSignal(this.form.valueChanges);

  /** The answers so far. */
  protected readonly answers = computed<Partial<T>>(() => {
    this.lastEdit();
    return { ...this.question()?.record };
  });

  protected abstract ask(ibn: Ibn): Question<T> | Promise<Question<T>>;

  /** Writes a valid record into the model, or gives another model in its place. Not needed where the record is the model's own. */
  protected accept?(record: T, ibn: Ibn): AbstractIbn | void;

  ngOnInit(): void {
    const question = this.ask(this.ibn());
    if (question instanceof Promise) {
      void question.then(this.question.set);
    } else {
      this.question.set(question);
    }
  }

  onNextClicked(): void {
    const question = this.question();
    if (!question) {
      return;
    }
    if (this.form.invalid) {
      this.refuse();
      return;
    }
    this.nextViewEvent.emit(this.accept?.(question.record, this.ibn()) ?? this.ibn());
  }

  /** For a record that each visit begins anew: an interruption is no new visit, and leaves the answers as they were. */
  protected asDraft(record: T): T {
    const draft = this.draft();
    return (draft.typed = Object.assign(record, draft.typed));
  }

  protected refuse(): void {
    showFirstInvalid(this.element, this.form);
  }
}

/** Shows what is missing, which may be far above the button. */
export function showFirstInvalid(step: HTMLElement, ...forms: FormGroup[]): void {
  forms.forEach(form => form.markAllAsTouched());
  const field = step.querySelector<HTMLElement>('.ng-invalid');
  field?.scrollIntoView({ block: 'center' });
  const control = field?.shadowRoot?.querySelector('button') ?? field?.querySelector<HTMLElement>('input, ion-radio');
  control?.focus({ preventScroll: true });
}

/** The frame with the form of a step. Content stands below the form; with the attribute `above` or `beside`, there. */
@Component({
  selector: 'ax-form-step',
  imports: [GeneratedForm, InstallationViewComponent, TranslatePipe],
  template: `
    <installation-view
      [iconName]="iconName()"
      [header]="header()"
      [isWaiting]="isWaiting()"
      [isNextDisabled]="isNextDisabled()"
      (previousClicked)="step().onPreviousClicked()"
      (nextClicked)="step().onNextClicked()"
    >
      <ng-content select="[above]" />
      @if (step().question(); as question) {
        <div class="question">
          <ax-form [form]="step().form" [fields]="question.fields" [model]="question.record" [inert]="isWaiting()" />
          <ng-content select="[beside]" />
        </div>
      } @else {
        <span class="spinner" role="progressbar" [attr.aria-label]="'INSTALLATION.LOAD' | translate"></span>
      }
      <ng-content />
    </installation-view>
  `,
  styles: `
    .spinner {
      margin: var(--ax-space-6) auto;
    }
    .question {
      display: grid;
      grid-auto-columns: minmax(0, 1fr);
      align-items: center;
      gap: var(--ax-space-4);
    }
    @media (min-width: 768px) {
      .question {
        grid-auto-flow: column;
      }
    }
  `,
})
export class FormStepView {
  readonly step = input.required<
    Pick<FormStep<object>, 'form' | 'onNextClicked' | 'onPreviousClicked'> & { question(): Question<object> | null }
  >();
  readonly iconName = input('settings-outline');
  readonly header = input.required<string>();
  readonly isWaiting = input(false);
  readonly isNextDisabled = input(false);
}
