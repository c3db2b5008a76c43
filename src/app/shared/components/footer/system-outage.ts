import { Component, DestroyRef, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { settings } from '@environments/settings';
import { toWebAddress } from '@shared/utils/web-address';

const INTERVAL_MS = 5 * 60 * 1000;

/** What the status service says, and whether that is an outage. */
const STATUS: Record<number, boolean> = { 1: false, 2: true, 3: true, 4: true };

/** Warns at the foot of every page while the status service reports an outage. */
@Component({
  selector: 'ax-system-outage',
  imports: [TranslatePipe],
  template: `
    @if (isSystemOutage()) {
      <footer class="foot" role="status">
        {{ 'General.SystemOutage' | translate }}
        @if (page) {
          <a [href]="page.href" target="_blank" rel="noopener">{{ page.host }}</a>
        }
      </footer>
    }
  `,
  styleUrl: './system-outage.css',
})
export class SystemOutageComponent {
  protected readonly isSystemOutage = signal(false);
  protected readonly page = toWebAddress(settings.statusPage);

  constructor() {
    const api = settings.statusApi && toWebAddress(settings.statusApi, document.baseURI);
    if (api) {
      const url = new URL('/api/v1/components/3', api);
      void this.pollSystemStatus(url);
      const timer = setInterval(() => void this.pollSystemStatus(url), INTERVAL_MS);
      inject(DestroyRef).onDestroy(() => clearInterval(timer));
    }
  }

  private async pollSystemStatus(url: URL): Promise<void> {
    try {
      const response = await fetch(url, { signal: AbortSignal.timeout(INTERVAL_MS) });
      const { data } = await response.json();
      this.isSystemOutage.update(isOutage => STATUS[data.status] ?? isOutage);
    } catch {
      // A silent status service says nothing about the system: its last word holds.
    }
  }
}
