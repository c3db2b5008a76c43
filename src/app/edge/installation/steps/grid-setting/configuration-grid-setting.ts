/*
 * Asks for the grid setting and, if it differs from the stored one, takes back the checklist ticks
 * that rested on the old choice. The comparison happens on Next, so trying out options changes
 * nothing yet.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import gridOutline from 'ionicons-svg/grid-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import type { Maxil92Answers } from '../../answers';
import { GridSetting } from '../../enums';
import type { Maxil92Ibn } from '../../systems/maxil/maxil-92';
import { optionsOf } from '../../tables';
import { untickedBelowOpenItem } from '../checklist/order';
import { FormStep, FormStepView, type Question } from '../form-step';

type Choice = Pick<Maxil92Answers, 'gridSetting'>;

/** Asks for the German grid code under which a Maxil 92 runs. */
@Component({
  selector: 'configuration-grid-setting',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step iconName="grid-outline" [step]="this" [header]="'INSTALLATION.CONFIGURATION_GRID_SETTING.TITLE' | translate" />`,
})
export class ConfigurationGridSettingComponent extends FormStep<Choice, Maxil92Ibn> {
  constructor() {
    super();
    addIcons({ gridOutline });
  }

  /**
   * The choice is copied into a record of its own. If the form edited the answers directly, old
   * and new would be equal in accept and the ticks would stay.
   */
  protected ask({ answers: { gridSetting } }: Maxil92Ibn): Question<Choice> {
    const options = optionsOf(Object.values(GridSetting));
    return {
      record: this.asDraft({ gridSetting }),
      fields: [{ key: 'gridSetting', type: 'radio', props: { options, radioSlot: 'start', required: true } }],
    };
  }

  protected override accept({ gridSetting }: Choice, { answers }: Maxil92Ibn): void {
    if (gridSetting !== answers.gridSetting) {
      // The inverter has been set up by hand for the other one.
      const { checklist } = answers;
      // The field may hold one value or a list; flat makes a list of either. So [true, true]
      // becomes [false, false], and a single true or a missing value becomes [false].
      checklist['multiStepField'] = [checklist['multiStepField']].flat().map(() => false);
      // Must follow the line above, so that the rest of the checklist is worked out from the
      // cleared field. The result is written into the same checklist object.
      Object.assign(checklist, untickedBelowOpenItem(checklist));
    }
    answers.gridSetting = gridSetting;
  }
}
