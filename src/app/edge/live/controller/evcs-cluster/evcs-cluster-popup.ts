import { afterNextRender, Component, computed, inject, Injector, linkedSignal } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import type { EdgeComponent } from '@shared/edge/edge-config';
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
  /** As the site holds them, but while it hasn't answered, as the user has ordered them. */
  protected readonly priorities = linkedSignal<EdgeComponent | undefined, readonly string[]>({
    source: this.component,
    computation: (cluster, shown) => (shown && this.ordersUnderWay > 0 ? shown.value : getPriorities(cluster)),
  });
  /** As the site sends it: neither rounded nor grouped. */
  protected readonly toWatt: ValueToText = power => (power == null ? '-' : `${power} W`);

  protected readonly bars = computed(() =>
    getStations(this.config, this.component()).map(({ id }) => ({
      name: this.nameOf(id),
      power: this.numberAt(`${id}/ChargePower`),
    })),
  );

  private ordersUnderWay = 0;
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
    const order = [...this.priorities()];
    if (from !== to && to in order) {
      order.splice(to, 0, ...order.splice(from, 1));
      void this.writeOrder(order);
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

  private async writeOrder(order: string[]): Promise<void> {
    this.priorities.set(order);
    this.ordersUnderWay++;
    const { id } = this.component() as EdgeComponent;
    const change = this.edge.changeProperties(this.service.websocket, id, [{ name: 'evcs.ids', value: order }]);
    const isAccepted = await this.changes.report(change);
    this.ordersUnderWay--;
    // An answer to an earlier order must not undo what the user does meanwhile. If nobody knows the outcome, his order stays.
    if (this.ordersUnderWay === 0 && isAccepted !== null) {
      this.priorities.set(getPriorities(this.component()));
    }
  }
}
