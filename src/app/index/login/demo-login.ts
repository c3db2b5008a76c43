import { computed, inject, Injectable, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { first } from 'rxjs';
import { settings } from '@environments/settings';
import { GetEdgesRequest } from '@shared/jsonrpc/backend';
import { AuthenticateWithPasswordRequest } from '@shared/jsonrpc/login';
import { Service } from '@shared/service/service';
import { type ConnectionStatus, Websocket } from '@shared/connection/websocket';

/** Logs in with the public demo account and opens its first site. */
@Injectable({ providedIn: 'root' })
export class DemoLogin {
  /** So long, nobody else leads the user away from the login page. */
  readonly isRunning = signal(false);

  private readonly websocket = inject(Websocket);
  private readonly service = inject(Service);
  private readonly router = inject(Router);
  private readonly status = toObservable(computed(() => this.websocket.status));

  constructor() {
    // The address that the client was opened with. Without a stored login, the connection has led on to the login page meanwhile.
    const { pathname, searchParams } = new URL(performance.getEntriesByType('navigation')[0]?.name ?? location.href);
    if (pathname === '/demo' && settings.demoUsername) {
      this.startWhenConnected(searchParams.get('lang'));
    }
  }

  /** Whoever is still logged in on this device with an account of his own stays so. */
  private startWhenConnected(language: string | null): void {
    const settled = first<ConnectionStatus>(status => status === 'waiting for credentials' || status === 'online');
    this.status.pipe(settled).subscribe(async status => {
      if (status === 'online' && this.service.metadata.value?.user.id !== settings.demoUsername) {
        return;
      }
      if (language) {
        localStorage.setItem('DEMO_LANGUAGE', language);
      }
      this.service.startSpinner('loginspinner');
      await this.doDemoLogin().finally(() => this.service.stopSpinner('loginspinner'));
    });
  }

  async doDemoLogin(): Promise<void> {
    if (this.isRunning()) {
      return;
    }
    this.isRunning.set(true);
    try {
      const { demoUsername: username, demoPassword: password } = settings;
      await this.websocket.login(new AuthenticateWithPasswordRequest({ username, password }));
      if (this.websocket.status === 'online') {
        const [edge] = await this.service.getEdges(new GetEdgesRequest({ page: 0 }));
        await this.router.navigate(edge ? ['/device', edge.id] : ['/overview'], { replaceUrl: true });
      }
    } finally {
      this.isRunning.set(false);
    }
  }
}
