import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { GetEdgesRequest } from '../../shared/jsonrpc/backend';
import type { Edge } from '../../shared/components/edge/edge';
import { FIRST_PAGE_OF_EDGES } from '../../shared/service/first-questions';
import { Service } from '../../shared/service/service';

@Component({
  selector: 'ax-overview',
  imports: [IonContent, RouterLink],
  template: `<ion-content>
    <div class="page">
      @for (edge of edges(); track edge.id) {
        <a class="card" [routerLink]="['/device', edge.id]">{{ edge.comment }}</a>
      }
    </div>
  </ion-content>`,
})
export class OverViewComponent {
  protected readonly edges = signal<Edge[]>([]);
  private readonly service = inject(Service);

  ionViewWillEnter(): void {
    void this.service.getEdges(new GetEdgesRequest(FIRST_PAGE_OF_EDGES)).then(edges => this.edges.set(edges));
  }
}
