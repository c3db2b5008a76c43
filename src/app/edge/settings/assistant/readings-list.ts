/*
 * Draws cards that are described as data: `ReadingsCard` sets a titled panel around `ReadingsList`
 * and passes the groups and values on to it. Neither loads anything, so a parent has to watch the
 * channels that the figures name.
 */
import { Component, input } from '@angular/core';
import { Panel } from '@shared/components/panel/panel';
import type { ChannelValues } from '@shared/type/channel-value';
import type { Card, Group } from './readings';

@Component({
  selector: 'ax-readings',
  templateUrl: './readings-list.html',
  styleUrl: './readings-list.css',
})
export class ReadingsList {
  readonly groups = input.required<readonly Group[]>();
  /**
   * Keyed by full channel address, as the figures look them up.
   */
  readonly values = input.required<ChannelValues>();
}

/** What is put inside stands below the readings. */
@Component({
  selector: 'ax-readings-card',
  imports: [Panel, ReadingsList],
  template: '<ax-panel [heading]="card().title"><ax-readings [groups]="card().groups" [values]="values()" /><ng-content /></ax-panel>',
  // The cards of a row are equally high.
  styles: ':host, ax-panel { display: grid; grid-template-columns: minmax(0, 1fr); }',
})
export class ReadingsCard {
  readonly card = input.required<Card>();
  readonly values = input.required<ChannelValues>();
}
