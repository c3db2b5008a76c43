/*
 * Shows two boxes, yes and no, that exclude each other, and a serial number field that is open
 * only under yes. ask fills the form from the stored answer, and accept writes the form back into
 * the model. The prefix of the serial number lives only in the model: it is cut off on the way
 * into the form and put back on the way out.
 */
import { Component } from '@angular/core';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, tap } from 'rxjs';
import { links } from '@environments/links';
import { IbnUtils } from '../../ibn-utils';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { picture } from '../../tables';
import { FormStep, FormStepView, type Question } from '../form-step';

/**
 * The input shows it in front of the field, so the installer types only what follows. Both
 * directions have to use the same value, or a stored number would change with each visit.
 */
const AVU_SERIAL_NUMBER_PREFIX = 'KBA';

/**
 * Two flags instead of one, because each box is a form control of its own and neither may be
 * ticked yet.
 */
interface Answer {
  yes: boolean;
  no: boolean;
  serialNumber?: string;
}

/** Asks whether an automatic consumer switch came with the system. Only the protocol tells of it. */
@Component({
  selector: 'protocol-avu-box',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step
      iconName="clipboard-outline"
      [step]="this"
      [header]="'INSTALLATION.PROTOCOL_AVU_BOX.TITLE' | translate"
      [isNextDisabled]="!answers().yes && !answers().no"
    >
      <img beside alt="AVU Box" [src]="image" />
    </ax-form-step>
  `,
})
export class ProtocolAvuBoxComponent extends FormStep<Answer, AbstractBranaIbn> {
  protected readonly image = picture('avu-box');

  protected ask({ answers: { avu } }: AbstractBranaIbn): Question<Answer> {
    const serialNumber = avu?.serialNumber && IbnUtils.removePrefix(avu.serialNumber, AVU_SERIAL_NUMBER_PREFIX);
    // Comparing with true and false leaves both boxes empty while there is no answer, and so Next
    // stays disabled until one is ticked.
    return {
      record: this.asDraft({ yes: avu?.isIncluded === true, no: avu?.isIncluded === false, serialNumber }),
      fields: [
        this.choice('yes', 'no', {
          buttonAvailable: Boolean(links.MANUALS.AVU),
          buttonText: this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.OPEN_INSTRUCTIONS'),
          onButtonClick: () => window.open(links.MANUALS.AVU, '_blank', 'noopener'),
        }),
        {
          key: 'serialNumber',
          type: 'input',
          wrappers: ['input-serial-number'],
          props: {
            label: this.translate.instant('INSTALLATION.PROTOCOL_AVU_BOX.SERIAL_NUMBER'),
            prefix: AVU_SERIAL_NUMBER_PREFIX,
            placeholder: 'xxxxxxxxx',
            inputmode: 'numeric',
            boxBorder: true,
            required: true,
          },
          validators: { validation: ['boxSerialNumber'] },
          expressions: { 'props.disabled': ({ model }) => !model.yes },
        },
        this.choice('no', 'yes'),
      ],
    };
  }

  protected override accept({ yes, serialNumber }: Answer, { answers }: AbstractBranaIbn): void {
    // With no, a serial number that was typed before is left out of the answer.
    answers.avu = yes ? { isIncluded: true, serialNumber: AVU_SERIAL_NUMBER_PREFIX + serialNumber } : { isIncluded: false };
  }

  /** A box that unticks the other. */
  private choice(key: 'yes' | 'no', other: 'yes' | 'no', props: object = {}): FormlyFieldConfig {
    return {
      key,
      type: 'checkbox-button',
      props: { ...props, label: this.translate.instant(`General.${key}`) },
      hooks: {
        // Formly subscribes to the stream that the hook returns. Only ticking passes the filter:
        // ticking yes sets no to false, and that false is filtered out there, so the two boxes
        // don't set each other off in turn. Unticking a box leaves both empty.
        onInit: ({ formControl, form }) =>
          formControl!.valueChanges.pipe(
            filter(Boolean),
            tap(() => form!.get(other)!.setValue(false)),
          ),
      },
    };
  }
}
