import { Component, computed, input } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import type { Role } from '@shared/type/role';
import { AbstractModal } from './abstract-modal';
import { ModalComponent } from './modal';
import type { PopupContent } from './popup';
import type { ControlRules, Values } from './settings-form';
import { type ModalView, ViewLinesComponent } from './view-lines';

/** A popup as a record. The component is the one that the popup was opened for. */
export interface GeneratedModal {
  generateView(config: EdgeConfig, role: Role, translate: TranslateService, component?: EdgeComponent): ModalView;
  readonly controls?: ControlRules;
  /** Channels of the component that the controls read besides its properties. */
  readonly channelIds?: readonly string[];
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

  private told: Values = {};

  protected readonly view = computed(() =>
    this.isInitialized() ? this.definition().generateView(this.config, this.edge.role, this.service.translate, this.component()) : null,
  );

  protected override getControlRules(): ControlRules {
    return this.definition().controls ?? {};
  }

  protected override getChannelIds(): string[] {
    return [...(this.definition().channelIds ?? [])];
  }

  protected override storedSettings(): Values {
    return { ...this.component()?.properties, ...this.told };
  }

  /** For a moment a channel may have no value: the last one holds. */
  protected override onCurrentData(): void {
    const values = this.getChannelIds().map(id => [id, this.values()[this.own(id)]]);
    this.told = { ...this.told, ...Object.fromEntries(values.filter(([, value]) => value != null)) };
    this.settings()?.takeOver(this.storedSettings());
  }
}
