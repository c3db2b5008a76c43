import { Component, computed, input } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import type { Role } from '@shared/type/role';
import { AbstractModal } from './abstract-modal';
import { ModalComponent } from './modal';
import type { PopupContent } from './popup';
import type { ControlRules } from './settings-form';
import { type ModalView, ViewLinesComponent } from './view-lines';

/** A popup as a record. The component is the one that the popup was opened for. */
export interface GeneratedModal {
  generateView(config: EdgeConfig, role: Role, translate: TranslateService, component?: EdgeComponent): ModalView;
  readonly controls?: ControlRules;
}

export function generatedModal(definition: GeneratedModal): PopupContent {
  return { component: GeneratedModalComponent, inputs: { definition } };
}

/** Its lines ask for their own channels, and every new configuration draws them anew. */
@Component({
  selector: 'ax-generated-modal',
  imports: [ModalComponent, ViewLinesComponent],
  template: `
    @if (view(); as view) {
      <ax-modal
        [title]="view.title"
        [color]="view.color ?? 'normal'"
        [helpKey]="view.helpKey"
        [component]="view.component"
        [settings]="settings()"
      >
        <ax-view-lines [lines]="view.lines" [settings]="settings()" />
      </ax-modal>
    }
  `,
})
export class GeneratedModalComponent extends AbstractModal {
  readonly definition = input.required<GeneratedModal>();

  protected readonly view = computed(() =>
    this.isInitialized() ? this.definition().generateView(this.config, this.edge.role, this.service.translate, this.component()) : null,
  );

  protected override getControlRules(): ControlRules {
    return this.definition().controls ?? {};
  }
}
