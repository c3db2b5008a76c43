import { computed, DestroyRef, Directive, inject, input, linkedSignal, type OnInit, signal, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import type { Property } from '@shared/jsonrpc/edge';
import type { CurrentValues } from '@shared/open-site/data-service';
import { followEdge } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { Role } from '@shared/type/role';
import { assertIsDefined } from '@shared/utils/assertion-utils';
import { ARRIVALS_TO_SKIP, SettingsForm } from './settings-form';
import type { ModalView } from './view-lines';

/** The base of popups that are told as data. Their frame gets `settings` and `apply`, and `ViewLinesComponent` draws their lines. */
@Directive()
export abstract class AbstractFormlyComponent implements OnInit {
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
    return config && edge && this.generateView(config, edge.role, this.service.translate);
  });
  protected readonly settings = linkedSignal<EdgeConfig | null, SettingsForm>({
    source: this.config,
    computation: (_, former) =>
      former && untracked(former.value.isDirty) ? former.value : new SettingsForm(this.getFormGroup(), former?.value),
  });

  ngOnInit(): void {
    void this.start();
  }

  protected abstract generateView(config: EdgeConfig, role: Role, translate: TranslateService): ModalView;

  /** The controls bear the names of the component's properties. A control without a value stays hidden until it has one. */
  protected getFormGroup(): FormGroup {
    return new FormGroup({});
  }

  /** What `onCurrentData` needs. The lines ask for their own channels. */
  protected getChannelAddresses(): ChannelAddress[] {
    return [];
  }

  protected onCurrentData(_currentData: CurrentValues): void {
    // For popups whose form follows the site.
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
    this.destroyRef.onDestroy(followEdge(this.pageChannels, edge, this.getChannelAddresses(), values => this.receive(values)));
  }

  private receive(values: CurrentValues): void {
    if (this.arrivalsToSkip > 0) {
      this.arrivalsToSkip--;
    } else {
      this.onCurrentData(values);
    }
  }
}
