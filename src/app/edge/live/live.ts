import { NgComponentOutlet } from '@angular/common';
import { afterNextRender, Component, computed, ErrorHandler, inject, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, delay, distinctUntilChanged, EMPTY, filter, map, race, switchMap, take, timer } from 'rxjs';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { AdvertisementComponent } from '@shared/components/advertisement/advertisement';
import { OfflineComponent } from '@shared/components/offline/offline';
import { ICONS } from '@shared/components/icon/icons';
import { DataService } from '@shared/open-site/data-service';
import { Service } from '@shared/service/service';
import { isOutdated } from '@shared/open-site/outdated';
import { LiveDataService } from '@shared/open-site/live-data-service';
import { openedEdge, whileShown } from '@shared/open-site/own-edge';
import { PageChannels } from '@shared/open-site/page-channels';
import { placeCards } from './place-cards';
import { PullToRefreshComponent } from './refresh-view/refresh-view';
import { addIcons } from '@shared/components/icon/icon';

const CHECK_INTERVAL_MS = 5000;
// The fifth check without new data comes 20 to 25 seconds after the last ones.
const SILENT_CHECKS = 5;
const CONTROLLERS_WAIT_MS = 1500;

/** What a site does right now: a card for everything that its configuration calls for. */
@Component({
  selector: 'ax-live',
  imports: [AdvertisementComponent, NgComponentOutlet, OfflineComponent, PullToRefreshComponent, TranslatePipe],
  providers: [{ provide: DataService, useClass: LiveDataService }, PageChannels],
  templateUrl: './live.html',
  styleUrl: './live.css',
})
export class LiveComponent {
  private readonly service = inject(Service);
  private readonly dataService = inject(DataService);
  private readonly errors = inject(ErrorHandler);

  protected readonly edge = openedEdge();
  protected readonly areValuesOutdated = inject(PageChannels).areOutdated;

  /** Counts the configurations that differ in their components: only then are the cards built anew. */
  private readonly plan = toSignal(
    toObservable(this.edge).pipe(
      filter(edge => edge !== null),
      switchMap(edge => edge.config),
      filter((config): config is EdgeConfig => config?.isValid() ?? false),
      distinctUntilChanged((former, config) => outline(former) === outline(config)),
      map((config, round) => ({ config, round })),
    ),
  );
  /** The monitor's numbers are what people look for. They don't wait until a phone has drawn a dozen cards. */
  private readonly isMonitorPainted = signal(false);
  protected readonly columns = computed(() => {
    const edge = this.edge();
    const { config = null, round = 0 } = this.plan() ?? {};
    // After an update, a site may have to be asked in another way.
    const cards = edge
      ? placeCards(edge, config, this.controllerCards()).map(card => ({ ...card, key: `${edge.version} ${round} ${card.key}` }))
      : [];
    return {
      left: cards.filter(({ column }) => column === 'left'),
      middle: this.isMonitorPainted() ? cards.filter(({ column }) => column === 'middle') : [],
    };
  });

  /** An installer has claimed the site, but not yet told it of its devices. */
  protected readonly isBare = computed(() => {
    const widgets = this.plan()?.config.widgets;
    return widgets && widgets.classes.length + widgets.list.length === 0;
  });

  protected readonly advertWidgets = computed(() => {
    const widgets = this.plan()?.config.advertWidgets;
    return widgets && this.service.showAdvertWidgets(widgets) ? widgets : null;
  });

  /** The first values. The state of the site, which the header asks for, comes before the cards have asked. */
  private readonly valuesArrived = this.dataService.currentValue.pipe(
    filter(({ allComponents }) => Object.keys(allComponents).length > 1),
    take(1),
  );
  protected readonly isWaiting = toSignal(this.valuesArrived.pipe(map(() => false)), { initialValue: true });

  /** Their code waits for the monitor's numbers, if those don't take too long, and is spared to sites without controllers. */
  private readonly controllerCards = toSignal(
    toObservable(computed(() => this.isMonitorPainted() && !!this.plan()?.config.widgets.list.length)).pipe(
      filter(Boolean),
      take(1),
      switchMap(() => race(this.valuesArrived.pipe(delay(0)), timer(CONTROLLERS_WAIT_MS))),
      switchMap(async () => (await import('./controller-cards')).CONTROLLER_CARDS),
      catchError(failure => {
        this.errors.handleError(failure);
        return EMPTY;
      }),
    ),
    { initialValue: {} },
  );

  /**
   * Checks since the last data. They are counted because the clock also runs while a phone sleeps, and then nobody listens.
   * A card that goes takes the time of the last update with it, though the others' data go on.
   */
  private readonly silentChecks = linkedSignal<Date | null, number>({
    source: this.dataService.lastUpdated,
    computation: (date, former) => (date ? 0 : (former?.value ?? 0)),
  });
  protected readonly areValuesOld = isOutdated(this.dataService.lastUpdated);
  protected readonly showRefreshDragDown = computed(() => this.edge()?.isOnline !== false && this.silentChecks() >= SILENT_CHECKS);

  constructor() {
    addIcons(ICONS);
    afterNextRender(() => requestAnimationFrame(() => setTimeout(() => this.isMonitorPainted.set(true))));
    whileShown(() => this.checkIfRefreshNeeded());
  }

  protected readonly handleRefresh = (event: Event): void => this.dataService.refresh(event);

  private checkIfRefreshNeeded(): () => void {
    const timer = setInterval(() => this.silentChecks.update(checks => checks + 1), CHECK_INTERVAL_MS);
    return () => clearInterval(timer);
  }
}

/** What the cards are made from. Of the settings, which change day by day, these two decide on whose card a component stands. */
function outline(config: EdgeConfig): string {
  const entries = Object.values(config.components).map(({ id, factoryId, alias, isEnabled, properties }) => {
    return [id, factoryId, alias, isEnabled, properties['type'], properties['ess.id']];
  });
  return JSON.stringify(entries);
}
