/*
 * Runs the base class of the overview pages without a template, through an injector that provides
 * just what the page asks for. The small page notes in `steps` what its hooks receive, so that one
 * comparison covers both order and content. The Angular compiler is imported first because classes
 * that were not compiled ahead of time need it when they load.
 */
import '@angular/compiler';
import { Injector } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import type { CurrentValues } from '@shared/open-site/data-service';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import { HistoryPeriod } from '@shared/type/period';
import { AbstractHistoryChartOverview } from './abstract-history-chart-overview';

class Page extends AbstractHistoryChartOverview {
  readonly steps: unknown[] = [];

  protected override afterIsInitialized(): void {
    this.steps.push(this.component()?.id);
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return ['meter0/ActiveProductionEnergy', 'meter0/Unknown'].map(ChannelAddress.fromString);
  }

  protected override onCurrentData({ allComponents }: CurrentValues): void {
    this.steps.push(allComponents);
  }
}

test('a page asks once for the totals of its channels, and gets no others', async () => {
  const edge = createEdge();
  edge.config.next(createConfig({ meter0: ['Meter.Socomec.Threephase'] }, edge));
  const historyPeriod = new BehaviorSubject(new HistoryPeriod(new Date(2025, 5, 1), new Date(2025, 5, 2)));
  // The page does not ask for `meter1`, so its value must not be passed on.
  const data = { 'meter0/ActiveProductionEnergy': 1200, 'meter1/ActiveProductionEnergy': 50 };
  const queryEnergy = vi.fn().mockResolvedValue({ result: { data } });
  const service = { historyPeriod, queryEnergy, getCurrentEdge: () => Promise.resolve(edge) };
  const providers = [
    Page,
    { provide: Service, useValue: service },
    { provide: NavController, useValue: {} },
    { provide: ActivatedRoute, useValue: { snapshot: { params: { componentId: 'meter0' } } } },
  ];
  const page = Injector.create({ providers }).get(Page);
  // Connecting and asking are asynchronous: both steps have to be there before the period changes.
  await vi.waitFor(() => expect(page.steps).toHaveLength(2));
  // The totals belong to the period at opening, so this must not lead to a second query.
  historyPeriod.next(new HistoryPeriod());
  // `toEqual` treats a key with undefined like a missing one: what counts is that the unknown
  // channel has no value.
  expect(page.steps).toEqual(['meter0', { 'meter0/ActiveProductionEnergy': 1200, 'meter0/Unknown': undefined }]);
  expect(queryEnergy).toHaveBeenCalledOnce();
});
