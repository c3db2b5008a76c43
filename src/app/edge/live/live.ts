import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Service } from '../../shared/service/service';
import { ChannelAddress } from '../../shared/type/channel-address';

const CHANNELS = ['ProductionActivePower', 'ConsumptionActivePower', 'GridActivePower', 'EssActivePower', 'EssSoc'];

@Component({
  selector: 'ax-live',
  imports: [IonContent],
  template: `<ion-content>
    <div class="page">
      @for (line of lines(); track line[0]) {
        <div class="line">
          <span>{{ line[0] }}</span><span class="value">{{ line[1] ?? '-' }}</span>
        </div>
      }
    </div>
  </ion-content>`,
})
export class LiveComponent {
  protected readonly lines = signal<[string, unknown][]>([]);
  private readonly service = inject(Service);

  constructor() {
    void this.start();
  }

  private async start(): Promise<void> {
    const edge = await this.service.getCurrentEdge();
    edge.subscribeChannels(
      this.service.websocket,
      'live',
      CHANNELS.map(id => new ChannelAddress('_sum', id)),
    );
    edge.currentData.subscribe(({ channel }) => this.lines.set(CHANNELS.map(id => [id, channel[`_sum/${id}`]])));
  }
}
