import { Component, input } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import type { CurrentValues } from '@shared/open-site/data-service';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { Role } from '@shared/type/role';
import { AbstractFormlyComponent } from './abstract-formly';
import { ModalComponent } from './modal';
import type { PopupContent } from './popup';
import { type ModalView, ViewLinesComponent } from './view-lines';

/** A popup as a record: what its base asks for. The component is the one that the popup was opened for. */
export interface GeneratedModal {
  generateView(config: EdgeConfig, role: Role, translate: TranslateService, component?: EdgeComponent): ModalView;
  getFormGroup?(component?: EdgeComponent): FormGroup;
  getChannelAddresses?(component?: EdgeComponent): ChannelAddress[];
  onCurrentData?(currentData: CurrentValues, form: FormGroup, component?: EdgeComponent): void;
}

export function generatedModal(definition: GeneratedModal): PopupContent {
  return { component: GeneratedModalComponent, inputs: { definition } };
}

@Component({
  selector: 'ax-generated-modal',
  imports: [ModalComponent, ViewLinesComponent],
  template: `
    @if (view(); as view) {
      <ax-modal [title]="view.title" [color]="view.color ?? 'normal'" [helpKey]="view.helpKey" [settings]="settings()" [apply]="apply">
        <ax-view-lines [lines]="view.lines" [settings]="settings()" />
      </ax-modal>
    }
  `,
})
export class GeneratedModalComponent extends AbstractFormlyComponent {
  readonly definition = input.required<GeneratedModal>();

  protected override generateView(config: EdgeConfig, role: Role, translate: TranslateService): ModalView {
    const component = this.component();
    return this.definition().generateView(config, role, translate, component && config.getComponent(component.id));
  }

  protected override getFormGroup(): FormGroup {
    return this.definition().getFormGroup?.(this.component()) ?? super.getFormGroup();
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return this.definition().getChannelAddresses?.(this.component()) ?? [];
  }

  protected override onCurrentData(currentData: CurrentValues): void {
    this.definition().onCurrentData?.(currentData, this.settings().group, this.component());
  }
}
