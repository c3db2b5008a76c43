import { inject, Injectable } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import { Service } from '@shared/service/service';

/** Opens a site that a screen knows already, while its page is still on the way. */
@Injectable({ providedIn: 'root' })
export class Pagination {
  private readonly service = inject(Service);

  /** Never fails. */
  async getAndSubscribeEdge({ id }: Edge): Promise<void> {
    await this.service.updateCurrentEdge(id).catch(() => undefined);
  }
}
