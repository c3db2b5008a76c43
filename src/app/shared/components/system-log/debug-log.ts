import { computed, inject, Injectable, signal, type Type } from '@angular/core';
import { environment } from '@environments/environment';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';

/** What the header's debug button switches. The panel's code comes with the first click. */
@Injectable({ providedIn: 'root' })
export class DebugLog {
  private readonly service = inject(Service);

  /** The site whose log may be read. The debug mode is switched on a page where none is open. */
  readonly edge = computed(() => {
    const edge = this.service.currentEdge();
    return environment.debugMode && edge?.roleIsAtLeast(Role.OWNER) ? edge : null;
  });
  readonly panel = signal<Type<unknown> | null>(null);

  constructor() {
    this.service.loginEnded.subscribe(() => this.panel.set(null));
  }

  async toggle(): Promise<void> {
    const { LogPanel } = await import('./log-panel');
    this.panel.update(panel => (panel ? null : LogPanel));
  }
}
