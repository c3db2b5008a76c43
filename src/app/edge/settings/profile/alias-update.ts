import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { CATEGORY_ICONS } from '@shared/components/status-single/category-icons';
import { getFactoryIcon } from '@shared/edge/factory-categories';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { componentOf, configOf } from '../load-config';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';

/** Gives a component the name under which all screens show it. */
@Component({
  selector: 'ax-alias-update',
  imports: [GeneratedForm, IonButton, Panel, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page [loading]="component">
      @if (component.value(); as component) {
        <ax-panel [heading]="component.name" [note]="component.description" [icon]="component.icon">
          <form (submit)="$event.preventDefault(); updateAlias(component.model.alias)">
            <ax-form [form]="form" [fields]="fields" [model]="component.model" />
            <div class="buttons">
              <ion-button type="submit">{{ 'General.apply' | translate }}</ion-button>
              <ion-button fill="outline" (click)="updateAlias('')">{{ 'General.reset' | translate }}</ion-button>
            </div>
          </form>
        </ax-panel>
      }
    </ax-settings-page>
  `,
})
export class AliasUpdateComponent {
  private readonly edge = ownEdge();
  private readonly componentId: string = inject(ActivatedRoute).snapshot.params['componentId'];
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);

  protected readonly form = new FormGroup({});
  protected readonly fields: FormlyFieldConfig[] = [
    { key: 'alias', type: 'input', props: { label: 'General.currentName', translate: true } },
  ];
  protected readonly component = new Loading(async () => {
    const config = await configOf(this.edge, this.service.websocket);
    const { id, alias, factoryId } = componentOf(config, this.componentId);
    const factory = config.factories[factoryId];
    return { model: { alias }, name: factory?.name ?? id, description: factory?.description, icon: getFactoryIcon(config, factory) };
  });

  constructor() {
    addIcons(CATEGORY_ICONS);
  }

  protected readonly updateAlias = oneAtATime(async (alias: string) => {
    if (alias === this.componentId) {
      this.service.refuse('General.inputNotValid');
      return;
    }
    await this.changes.report(this.edge.changeProperties(this.service.websocket, this.componentId, [{ name: 'alias', value: alias }]));
  });
}
