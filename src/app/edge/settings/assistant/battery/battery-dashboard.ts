/*
 * Shows one battery: readings in four categories, a chart and the actions that write to it. Two
 * sources meet here. The channel records are loaded from the Edge and decide which rows exist,
 * while the current values are followed separately and are looked up by `componentId/channelName`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { beat } from '@shared/open-site/beat';
import { watchChannels } from '@shared/open-site/follow';
import { ownEdge } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { HistoryPeriod } from '@shared/type/period';
import { isSameDay } from '@shared/utils/date-utils';
import { Loading } from '../../loading';
import { LoadingFailure } from '../../loading-failure';
import { Waiting } from '../../waiting';
import { ReadingsList } from '../readings-list';
import { BatteryAction } from './battery-action';
import { type Dashboard, getAllChannelAddresses, READ_CATEGORIES, readRows, REDUCE_TASKS } from './dashboard';
import { SoltaroCellChartComponent } from './soltaro-cell-chart';

/** What one battery's management system tells, beside what can be written to it. */
@Component({
  selector: 'ax-battery-dashboard',
  imports: [BatteryAction, Icon, LoadingFailure, Panel, ReadingsList, SoltaroCellChartComponent, TranslatePipe, Waiting],
  templateUrl: './battery-dashboard.html',
  styleUrl: './battery-dashboard.css',
})
export class BatteryDashboard {
  readonly componentId = input.required<string>();
  readonly dashboard = input.required<Dashboard>();

  private readonly edge = ownEdge();
  private readonly websocket = inject(Websocket);

  /**
   * Read by `today` only to run it again. Its `equal` keeps the former period while the day is the
   * same, so what depends on it is not told on every beat.
   */
  private readonly beat = beat();
  /** Another one for who has left the page open overnight. */
  protected readonly today = computed(() => (this.beat(), new HistoryPeriod()), { equal: (one, other) => isSameDay(one.from, other.from) });
  protected readonly channels = new Loading(() => this.edge.getChannels(this.websocket, this.componentId()));
  /**
   * An empty map while `channels` has no value. `readRows` takes a name that is missing here for a
   * channel that the battery hasn't got.
   */
  protected readonly channelDefinitions = computed(() => new Map(this.channels.value()?.map(record => [record.id, record])));
  protected readonly values = watchChannels(() => getAllChannelAddresses(this.dashboard(), this.componentId()));
  /**
   * False as well while no value has come in.
   */
  protected readonly reducesTasks = computed(() => !!this.values()[`${this.componentId()}/${REDUCE_TASKS}`]);
  /**
   * Depends on the definitions but not on `values`: the rows carry functions that take the values
   * later, so a new reading doesn't build them again.
   */
  protected readonly categories = computed(() =>
    READ_CATEGORIES.map(({ id, key }) => ({
      id,
      key,
      groups: [{ rows: readRows(this.dashboard().read[id], this.componentId(), this.channelDefinitions()) }],
    })),
  );

  constructor() {
    addIcons({ informationCircleOutline });
  }
}
