import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { environment } from '@environments/environment';
import { VersionPipe } from '@shared/pipe/version.pipe';
import { RouteService } from '@shared/service/route.service';
import { Service } from '@shared/service/service';
import { getDisplayValues, getWindowTitle } from './display-values';

/** Names the open site: with its version at the foot of wide windows, and in the window's title. */
@Component({
  selector: 'ax-footer',
  imports: [RouterLink, VersionPipe],
  template: `
    @if (site(); as site) {
      <footer class="foot">
        {{ site.names.join(' | ') }} |
        <a [routerLink]="['/device', site.edge.id, 'settings', 'system']"
          >Version {{ site.edge.version | version: site.user.globalRole }}</a
        >
      </footer>
    }
  `,
  styleUrl: './footer.css',
})
export class FooterComponent {
  private readonly service = inject(Service);
  private readonly metadata = toSignal(this.service.metadata);
  private readonly currentUrl = toSignal(inject(RouteService).currentUrl);

  protected readonly site = computed(() => {
    const [user, edge] = [this.metadata()?.user, this.service.currentEdge()];
    // The pages below the history have a foot of their own.
    const isHistoryDetailView = this.currentUrl()?.includes('/history/');
    return user && edge && !isHistoryDetailView && !this.service.isSmartphoneResolution()
      ? { user, edge, names: getDisplayValues(user, edge) }
      : null;
  });

  constructor() {
    effect(() => {
      const [user, edge] = [this.metadata()?.user, this.service.currentEdge()];
      if (!user) {
        document.title = environment.edgeShortName;
      } else if (edge) {
        // Without an open site, the window goes on naming the last one.
        document.title = getWindowTitle(user, edge);
      }
    });
  }
}
