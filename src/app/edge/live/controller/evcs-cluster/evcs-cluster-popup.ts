import { afterNextRender, Component, computed, inject, Injector, signal } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { rebaseIds } from '@shared/components/form/draft';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { ChangeReporter } from '@shared/service/change-reporter';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ValueToText } from '@shared/type/channel-value';
import { getPriorities, getStations } from '@shared/edge/cluster-stations';
import { EvcsChartComponent } from './evcs-chart';

/** What each station of a cluster charges with, and which one goes first. */
@Component({
  selector: 'ax-evcs-cluster-popup',
  imports: [MODAL_COMPONENTS, EvcsChartComponent, IonProgressBar, IonReorder, IonReorderGroup],
  templateUrl: './evcs-cluster-popup.html',
  styleUrl: './evcs-cluster-popup.css',
})
export default class Evcs_Api_ClusterModalComponent extends AbstractModal {
  /** As the site holds them, and above that, until it has answered, as the user has ordered them. */
  protected readonly priorities = computed(() => {
    const [present, order] = [getPriorities(this.component()), this.order()];
    return order ? rebaseIds(order.before, order.after, present) : present;
  });
  /** As the site sends it: neither rounded nor grouped. */
  protected readonly toWatt: ValueToText = power => (power == null ? '-' : `${power} W`);

  protected readonly bars = computed(() =>
    getStations(this.config, this.component()).map(({ id }) => ({
      name: this.nameOf(id),
      power: this.numberAt(`${id}/ChargePower`),
    })),
  );

  private readonly order = signal<{ before: readonly string[]; after: readonly string[] } | null>(null);
  private readonly injector = inject(Injector);
  private readonly changes = inject(ChangeReporter);

  protected override getChannelAddresses(): ChannelAddress[] {
    const cluster = this.component() as EdgeComponent;
    return [cluster, ...getStations(this.config, cluster)].map(({ id }) => new ChannelAddress(id, 'ChargePower'));
  }

  protected nameOf(stationId: string): string {
    return (this.config.getComponentProperties(stationId)['alias'] as string) || stationId;
  }

  protected move(from: number, to: number): void {
    const before = this.priorities();
    if (from !== to && to in before) {
      const after = before.toSpliced(from, 1).toSpliced(to, 0, before[from]);
      void this.writeOrder({ before, after });
    }
  }

  /** Without a mouse: the arrow keys move the station whose handle has the focus. */
  protected moveByKey(event: Event, from: number, to: number): void {
    event.preventDefault();
    this.move(from, to);
    // An element that moves within the page loses the focus.
    const handle = event.target as HTMLElement;
    afterNextRender(() => handle.focus(), { injector: this.injector });
  }

  private async writeOrder(order: { before: string[]; after: string[] }): Promise<void> {
    this.order.set(order);
    const { id } = this.component() as EdgeComponent;
    await this.changes.report(this.edge.changeProperties(this.service.websocket, id, [{ name: 'evcs.ids', value: order.after }]));
    // The answer to an earlier order must not undo what the user does meanwhile.
    this.order.update(latest => (latest === order ? null : latest));
  }
}
