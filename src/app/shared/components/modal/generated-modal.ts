import { Component, computed, DestroyRef, inject, input, linkedSignal, type OnInit, signal, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { Role } from '@shared/type/role';
import { assertIsDefined } from '@shared/utils/assertion-utils';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import type { CurrentValues } from '@shared/open-site/data-service';
import { followEdge } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';
import type { PopupContent } from './popup';
import { ModalComponent } from './modal';
import { ARRIVALS_TO_SKIP, SettingsForm } from './settings-form';
import { type ModalView, ViewLinesComponent } from './view-lines';

/** A popup told as data. */
export interface GeneratedModal {
  generateView(config: EdgeConfig, role: Role, translate: TranslateService, component?: EdgeComponent): ModalView;
  /** The controls bear the names of the component's properties. A control without a value stays hidden until it has one. */
  getFormGroup?(): FormGroup;
  /** What `onCurrentData` needs. The lines ask for their own channels. */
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
export class GeneratedModalComponent implements OnInit {
  readonly definition = input.required<GeneratedModal>();
  readonly component = input<EdgeComponent>();

  private readonly service = inject(Service);
  private readonly pageChannels = inject(PageChannels);
  private readonly changes = inject(ChangeReporter);
  private readonly destroyRef = inject(DestroyRef);
  private readonly config = signal<EdgeConfig | null>(null);
  private arrivalsToSkip = 0;

  /** Every new configuration draws the popup anew, with a fresh form, unless the user is in the middle of a change. */
  protected readonly view = computed(() => {
    const config = this.config();
    const edge = this.service.currentEdge();
    return config && edge && this.definition().generateView(config, edge.role, this.service.translate, this.componentIn(config));
  });
  protected readonly settings = linkedSignal<EdgeConfig | null, SettingsForm>({
    source: this.config,
    computation: (_, former) =>
      former && untracked(former.value.isDirty)
        ? former.value
        : new SettingsForm(this.definition().getFormGroup?.() ?? new FormGroup({}), former?.value),
  });

  ngOnInit(): void {
    void this.start();
  }

  protected readonly apply = async (): Promise<void> => {
    const edge = this.service.currentEdge();
    const component = this.view()?.component;
    assertIsDefined(edge);
    assertIsDefined(component);
    const send = (changes: Property[]) => edge.updateComponentConfig(this.service.websocket, component.id, changes);
    await this.settings().write(send, this.changes, false);
    this.arrivalsToSkip ||= ARRIVALS_TO_SKIP;
  };

  private async start(): Promise<void> {
    const edge = await this.service.getCurrentEdge();
    if (this.destroyRef.destroyed) {
      return;
    }
    const configs = edge.getConfig(this.service.websocket).pipe(filter(config => config?.isValid() ?? false));
    const subscription = configs.subscribe(config => this.config.set(config));
    this.destroyRef.onDestroy(() => subscription.unsubscribe());
    this.follow(edge);
  }

  private follow(edge: Edge): void {
    const { onCurrentData, getChannelAddresses } = this.definition();
    if (onCurrentData) {
      const channels = getChannelAddresses?.(this.component()) ?? [];
      this.destroyRef.onDestroy(
        followEdge(this.pageChannels, edge, channels, values => {
          if (this.arrivalsToSkip > 0) {
            this.arrivalsToSkip--;
          } else {
            onCurrentData(values, this.settings().group, this.component());
          }
        }),
      );
    }
  }

  private componentIn(config: EdgeConfig): EdgeComponent | undefined {
    const component = this.component();
    return component && config.getComponent(component.id);
  }
}
