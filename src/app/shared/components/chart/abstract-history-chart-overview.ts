import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { NavigationOption } from '@shared/components/footer/footer-navigation';
import { AbstractWidget } from '@shared/components/widget/abstract-widget';

/** A page with charts below the history screen. `config` is there once `isInitialized()`. */
export abstract class AbstractHistoryChartOverview extends AbstractWidget {
  private readonly route = inject(ActivatedRoute);
  private readonly navigation = inject(NavController);

  protected readonly translate = this.service.translate;
  protected readonly componentId: string | undefined = this.route.snapshot.params['componentId'];
  /** The one that the address names, if the site has it. */
  protected readonly component = computed(() => (this.isInitialized() ? this.config.getComponent(this.componentId ?? '') : undefined));
  protected readonly isUnknown = computed(() => this.isInitialized() && !this.component());
  protected readonly period = toSignal(this.service.historyPeriod, { requireSync: true });

  constructor() {
    super();
    void this.connect();
  }

  protected override ownId(): string | undefined {
    return this.componentId;
  }

  /** A button of the footer that opens the page `id` below this one. */
  protected buttonTo(id: string, alias: string): NavigationOption {
    return { id, alias: alias || id, callback: () => void this.navigation.navigateForward([id], { relativeTo: this.route }) };
  }
}
