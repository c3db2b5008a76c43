/*
 * Lets the installer pick the kind of modbus bridge from two pictures. The answers hold the choice
 * as a single value among others, so ask wraps it in a small record for the form, and accept
 * writes it back from there.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModbusBridgeType } from '../../enums';
import type { ComponentMaxilIbn } from '../../systems/maxil/component-maxil-ibn';
import { picture } from '../../tables';
import { FormStep, FormStepView, type Question } from '../form-step';

/**
 * The key of the radio field below must be the name of this property.
 */
interface Choice {
  modbus: ModbusBridgeType;
}

/** Asks how the site reaches the battery. The installer tells it by the number of sockets. */
@Component({
  selector: 'configuration-maxil-modbusbridge',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_MAXIL_MODBUS_BRIDGE.HEADER' | translate" />`,
})
export class ConfigurationMaxilModbuBridgeComponent extends FormStep<Choice, ComponentMaxilIbn> {
  protected ask({ answers }: ComponentMaxilIbn): Question<Choice> {
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_MAXIL_MODBUS_COMPONENT.${name}`);
    // The value is what ends up in the answers; label and picture only help to choose it.
    const options = [
      { value: ModbusBridgeType.TCP_IP, label: text('TCP_IP_LABEL'), url: picture('bridge-tcp-ip') },
      { value: ModbusBridgeType.RS485, label: text('RS485_LABEL'), url: picture('bridge-rs485') },
    ];
    // The draft starts with the choice made before, if there is one, so coming back to this step
    // shows it again.
    return {
      record: this.asDraft({ modbus: answers.modbusBridgeType }),
      fields: [{ key: 'modbus', type: 'radio', wrappers: ['formly-field-radio-with-image'], props: { options, required: true } }],
    };
  }

  /**
   * The only place where the choice reaches the answers, under another name than in the record.
   */
  protected override accept({ modbus }: Choice, { answers }: ComponentMaxilIbn): void {
    answers.modbusBridgeType = modbus;
  }
}
