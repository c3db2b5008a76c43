import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { addIcons } from 'ionicons';
import { DataService } from '../../shared/components/shared/dataservice';
import type { EdgeConfig } from '../../shared/components/edge/edgeconfig';
import { ICONS } from '../../shared/components/icon/icons';
import { Service } from '../../shared/service/service';
import { LIVE_CARDS } from './live-cards';
import { LiveDataService } from './livedataservice';

/** What a site does right now: a card for everything that its configuration calls for. */
@Component({
  selector: 'ax-live',
  imports: [IonContent, NgComponentOutlet],
  providers: [{ provide: DataService, useClass: LiveDataService }],
  templateUrl: './live.html',
  styleUrl: './live.css',
})
export class LiveComponent {
  protected readonly service = inject(Service);
  protected readonly edge = this.service.currentEdge;
  private readonly config = signal<EdgeConfig | null>(null);

  protected readonly cards = computed(() => {
    const widgets = this.config()?.widgets;
    const entries = [
      ...(widgets?.classes ?? []).map(name => ({ name: name as string, inputs: {} })),
      ...(widgets?.list ?? []).map(({ name, componentId }) => ({ name, inputs: { componentId } })),
    ];
    return entries.flatMap(({ name, inputs }) => {
      const place = LIVE_CARDS[name];
      return place?.card ? [{ ...place, card: place.card, inputs: { ...place.inputs, ...inputs } }] : [];
    });
  });

  constructor() {
    addIcons(ICONS);
    effect(() => {
      const edge = this.edge();
      if (edge) {
        untracked(() => void edge.getFirstValidConfig(this.service.websocket).then(config => this.config.set(config)));
      }
    });
  }
}
