import { computed, inject, signal } from '@angular/core';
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
  protected readonly showTotal = signal(true);
  protected readonly showPhases = signal(false);

  constructor() {
    super();
    void this.connect().then(() => this.prepare());
  }

  setShowTotal(showTotal: boolean): void {
    this.showTotal.set(showTotal);
  }

  setShowPhases(showPhases: boolean): void {
    this.showPhases.set(showPhases);
  }

  protected afterIsInitialized(): void {
    // For pages that prepare something before their channels are asked for.
  }

  protected override ownId(): string | undefined {
    return this.componentId;
  }

  /** A button of the footer that opens the page `id` below this one. */
  protected buttonTo(id: string, alias: string): NavigationOption {
    return { id, alias: alias || id, callback: () => void this.navigation.navigateForward([id], { relativeTo: this.route }) };
  }

  /** The totals of the channels that the page names. They are those of the period with which it was opened: its charts follow the others. */
  private async prepare(): Promise<void> {
    if (!this.isInitialized()) {
      return;
    }
    this.afterIsInitialized();
    const channels = this.getChannelAddresses();
    if (channels.length === 0) {
      return;
    }
    const { from, to } = this.period();
    // The charts have the banner that tells why there is nothing.
    const answer = await this.service.queryEnergy(from, to, channels, this.edge).catch(() => null);
    if (answer && !this.destroyRef.destroyed) {
      const { data } = answer.result;
      this.receive({ allComponents: Object.fromEntries(channels.map(channel => [`${channel}`, data[`${channel}`]])) });
    }
  }
}
