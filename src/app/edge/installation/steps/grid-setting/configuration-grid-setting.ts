import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import gridOutline from 'ionicons-svg/grid-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import type { AbstractIbn } from '../../abstract-ibn';
import { GridSetting } from '../../enums';
import { optionsOf } from '../../tables';
import { FormStep, FormStepView, type Question } from '../form-step';

type Choice = Pick<AbstractIbn, 'gridSetting'>;

/** Asks for the German grid code under which a Maxil 92 runs. */
@Component({
  selector: 'configuration-grid-setting',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step iconName="grid-outline" [step]="this" [header]="'INSTALLATION.CONFIGURATION_GRID_SETTING.TITLE' | translate" />`,
})
export class ConfigurationGridSettingComponent extends FormStep<Choice> {
  constructor() {
    super();
    addIcons({ gridOutline });
  }

  protected ask({ gridSetting }: AbstractIbn): Question<Choice> {
    const options = optionsOf(Object.values(GridSetting));
    return {
      record: this.asDraft({ gridSetting }),
      fields: [{ key: 'gridSetting', type: 'radio', props: { options, radioSlot: 'start', required: true } }],
    };
  }

  protected override accept({ gridSetting }: Choice, ibn: AbstractIbn): void {
    ibn.gridSetting = gridSetting;
  }
}
