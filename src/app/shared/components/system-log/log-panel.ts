import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DebugLog } from './debug-log';
import { SystemLogComponent } from './system-log';

/** The log of the open site above whatever page is shown. Each site gets a log of its own. */
@Component({
  selector: 'ax-log-panel',
  imports: [SystemLogComponent, TranslatePipe],
  template: `
    @if (debugLog.edge(); as edge) {
      @for (edge of [edge]; track edge.id) {
        <aside [attr.aria-label]="'Edge.Config.Index.liveLog' | translate"><ax-system-log [edge]="edge" /></aside>
      }
    }
  `,
  styles: `
    aside {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      height: 40vh;
      padding: var(--ax-space-2);
      overflow-y: auto;
      border-bottom: 1px solid var(--ax-line);
      background: var(--ax-well);
    }
  `,
})
export class LogPanel {
  protected readonly debugLog = inject(DebugLog);
}
