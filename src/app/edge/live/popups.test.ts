/*
 * Random sequences of events check that a popup's form, unless it is dirty, shows what the site
 * holds. Site plays the far end: it carries out a change at once, but holds back its answer and
 * the news of it until an event lets them go. Taps, answers, news and changes from elsewhere can
 * thus meet in many orders. open() builds the real popup class on a small injector, and the
 * expected values come from a second popup that is opened freshly on the site's final properties.
 */
import '@angular/compiler';
import {
  ApplicationRef,
  createEnvironmentInjector,
  type EnvironmentInjector,
  Injector,
  provideZonelessChangeDetection,
  runInInjectionContext,
  signal,
  type Type,
  ɵINJECTOR_SCOPE as INJECTOR_SCOPE,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import fc from 'fast-check';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AbstractModal } from '@shared/components/modal/abstract-modal';
import type { SettingsForm } from '@shared/components/modal/settings-form';
import type { Websocket } from '@shared/connection/websocket';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import { ConnectionLostError, type EdgeRpcRequest, JsonrpcResponseError } from '@shared/jsonrpc/base';
import type { Property } from '@shared/jsonrpc/edge';
import { PageChannels } from '@shared/open-site/page-channels';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Overlays } from '@shared/service/overlays';
import { Service } from '@shared/service/service';
import DelayedSellToGrid from './controller/delayed-sell-to-grid/delayed-sell-to-grid-popup';
import Evcs from './controller/evcs/evcs-popup';
import FixActivePower from './controller/fix-active-power/fix-active-power-popup';
import GridOptimizedCharge from './controller/grid-optimized-charge/grid-optimized-charge-popup';
import HeatPump from './controller/heat-pump/heat-pump-popup';
import HeatingElement from './controller/heating-element/heating-element-popup';
import TimeSlotPeakShaving from './controller/peak-shaving/time-slot-peak-shaving-popup';
import SingleThreshold from './controller/single-threshold/single-threshold-popup';
import TimeOfUseTariff from './controller/time-of-use-tariff/time-of-use-tariff-popup';

type Properties = Record<string, unknown>;

/** What each popup sets, in two ways that differ in everything. */
const POPUPS: [Type<unknown>, Properties, Properties][] = [
  [
    DelayedSellToGrid,
    { continuousSellToGridPower: 1000, sellToGridPowerLimit: 8000 },
    { continuousSellToGridPower: 2000, sellToGridPowerLimit: 9000 },
  ],
  [FixActivePower, { mode: 'MANUAL_ON', power: 1500 }, { mode: 'MANUAL_OFF', power: -3000 }],
  [
    Evcs,
    {
      enabledCharging: true,
      chargeMode: 'FORCE_CHARGE',
      forceChargeMinPower: 2300,
      defaultChargeMinPower: 0,
      priority: 'CAR',
      energySessionLimit: 0,
    },
    {
      enabledCharging: false,
      chargeMode: 'EXCESS_POWER',
      forceChargeMinPower: 1400,
      defaultChargeMinPower: 4200,
      priority: 'STORAGE',
      energySessionLimit: 30_000,
    },
  ],
  [
    GridOptimizedCharge,
    {
      mode: 'MANUAL',
      sellToGridLimitEnabled: true,
      maximumSellToGridPower: 7000,
      delayChargeRiskLevel: 'LOW',
      manualTargetTime: '17:00',
    },
    {
      mode: 'AUTOMATIC',
      sellToGridLimitEnabled: false,
      maximumSellToGridPower: 9000,
      delayChargeRiskLevel: 'HIGH',
      manualTargetTime: '13:00',
    },
  ],
  [
    HeatPump,
    {
      mode: 'AUTOMATIC',
      manualState: 'LOCK',
      automaticForceOnCtrlEnabled: true,
      automaticForceOnSoc: 50,
      automaticForceOnSurplusPower: 5000,
      automaticLockCtrlEnabled: true,
      automaticLockGridBuyPower: 1000,
      automaticLockSoc: 20,
      automaticRecommendationCtrlEnabled: true,
      automaticRecommendationSurplusPower: 3000,
      minimumSwitchingTime: 60,
    },
    {
      mode: 'MANUAL',
      manualState: 'REGULAR',
      automaticForceOnCtrlEnabled: false,
      automaticForceOnSoc: 70,
      automaticForceOnSurplusPower: 6000,
      automaticLockCtrlEnabled: false,
      automaticLockGridBuyPower: 2000,
      automaticLockSoc: 30,
      automaticRecommendationCtrlEnabled: false,
      automaticRecommendationSurplusPower: 4000,
      minimumSwitchingTime: 90,
    },
  ],
  [
    HeatingElement,
    { minTime: 1, endTime: '17:00', workMode: 'TIME', defaultLevel: 'LEVEL_1', mode: 'AUTOMATIC' },
    { minTime: 4, endTime: '19:00', workMode: 'NONE', defaultLevel: 'LEVEL_3', mode: 'MANUAL_ON' },
  ],
  [
    TimeSlotPeakShaving,
    { peakShavingPower: 7000, rechargePower: 3000, slowChargePower: -2000, startTime: '17:00', endDate: '', monday: true },
    { peakShavingPower: 8000, rechargePower: 4000, slowChargePower: -4000, startTime: '7:30', endDate: '31.12.2025', monday: false },
  ],
  [
    SingleThreshold,
    {
      mode: 'AUTOMATIC',
      inputChannelAddress: '_sum/GridActivePower',
      threshold: -3000,
      invert: true,
      switchedLoadPower: 1000,
      minimumSwitchingTime: 60,
    },
    { mode: 'ON', inputChannelAddress: '_sum/EssSoc', threshold: 60, invert: false, switchedLoadPower: 0, minimumSwitchingTime: 90 },
  ],
  [TimeOfUseTariff, { mode: 'AUTOMATIC', controlMode: 'CHARGE_CONSUMPTION' }, { mode: 'OFF', controlMode: 'DELAY_DISCHARGE' }],
];

const STATION = 'evcs0';
/**
 * The charging popup opens on the station and the others on this controller, but changes are
 * written to the controller in either case.
 */
const CONTROLLER = 'ctrl0';

/**
 * After 'lost' the site has not changed, after 'done, but lost' it has. The popup gets the same
 * error for both and can learn the difference from the configuration alone.
 */
type Outcome = 'accepted' | 'refused' | 'lost' | 'done, but lost';

/** It does at once what it is asked for, but answers and tells its configuration when a test wants it. */
class Site {
  readonly edge = createEdge();
  readonly websocket = { status: 'online', sendRequest: (request: EdgeRpcRequest) => this.answer(request) } as unknown as Websocket;
  /**
   * Answers that wait, oldest first. Events take them from either end, so a later answer can
   * overtake an earlier one.
   */
  readonly answers: (() => void)[] = [];
  outcome: Outcome = 'accepted';

  constructor(public properties: Properties) {
    // The edge needs a configuration from the start, because open() looks up the popup's component
    // in it.
    this.tell();
  }

  tell(): void {
    this.edge.handleEdgeConfigNotification({ params: this.config() });
  }

  private config() {
    // The controller points to its station by this property, which is added here so that the lists
    // above needn't repeat it.
    const controller = { ...this.properties, 'evcs.id': STATION };
    return createConfig({ [STATION]: ['Evcs.Keba.KeContact'], [CONTROLLER]: ['Controller.Evcs', controller] }, this.edge);
  }

  private answer({ params: { payload } }: EdgeRpcRequest): Promise<unknown> {
    const answer = (result: object) => ({ result: { payload: { result } } });
    // Requests other than a change are answered without delay, and one for the configuration gets
    // the properties as they are at that moment.
    if (payload.method !== 'updateComponentConfig') {
      return Promise.resolve(answer(payload.method === 'getEdgeConfig' ? this.config() : {}));
    }
    // The outcome is fixed when the request comes in. Later events set another one while this
    // answer still waits.
    const { outcome } = this;
    if (outcome === 'accepted' || outcome === 'done, but lost') {
      const { properties } = payload.params as { properties: Property[] };
      // A new object takes the place of the old one. The first is ways[0] itself, which 'undone'
      // restores and later runs start from, so it must not be altered.
      this.properties = { ...this.properties, ...Object.fromEntries(properties.map(({ name, value }) => [name, value])) };
    }
    return new Promise((resolve, reject) => {
      this.answers.push(() => {
        if (outcome === 'accepted') {
          resolve(answer({}));
        } else if (outcome === 'refused') {
          // A refusal leaves the properties untouched, and the connection stays up, so no new
          // configuration is asked for.
          reject(new JsonrpcResponseError('', { code: 1, message: 'No' }));
        } else {
          // As after every reconnect.
          reject(new ConnectionLostError(''));
          this.edge.doubtConfig();
          this.edge.getConfig(this.websocket);
        }
      });
    });
  }
}

/**
 * Brings a popup to life without rendering it: the constructor runs in an injection context, then
 * the component is set and ngOnInit called by hand, in this order. The service has only the
 * members listed here, and its messages go nowhere, since refusals and lost answers are part of
 * the test.
 */
async function open(Popup: Type<unknown>, { edge, websocket }: Site) {
  const service = {
    websocket,
    translate: { instant: (key: string) => key, getBrowserCultureLang: () => 'de' },
    currentEdge: signal(edge),
    getCurrentEdge: async () => edge,
    toast: () => undefined,
    handleError: () => undefined,
  };
  // The scope 'root' lets this injector create services that are provided in root. It has no
  // parent that could supply them.
  const providers = [
    { provide: INJECTOR_SCOPE, useValue: 'root' },
    provideZonelessChangeDetection(),
    { provide: Service, useValue: service },
    { provide: ActivatedRoute, useValue: { snapshot: { params: {} } } },
    { provide: PageChannels, useValue: { subscribe: () => () => undefined } },
    { provide: Overlays, useValue: {} },
  ];
  const injector = createEnvironmentInjector(providers, Injector.NULL as EnvironmentInjector);
  const popup = runInInjectionContext(injector, () => new Popup() as AbstractModal);
  popup.component.set(edge.config.value!.getComponent(Popup === Evcs ? STATION : CONTROLLER)!);
  popup.ngOnInit();
  // Lets pending promises such as that of getCurrentEdge() settle before the settings are read.
  await vi.advanceTimersByTimeAsync(0);
  const settings = (popup as unknown as { settings(): SettingsForm }).settings();
  // Returns the objection if there is one, and writes otherwise. The promise of the write is not
  // awaited: its answer comes with a later event, so waiting here would block the sequence.
  const apply = () =>
    settings.objection(edge) ??
    void settings.write(changes => edge.changeProperties(websocket, CONTROLLER, changes), injector.get(ChangeReporter));
  return { settings, apply, draw: () => injector.get(ApplicationRef).tick(), close: () => injector.destroy() };
}

/**
 * What a newly opened popup shows for these properties. The raw value includes disabled controls,
 * which the plain value of a form group leaves out.
 */
async function shownWith(Popup: Type<unknown>, properties: Properties): Promise<Properties> {
  const { settings, close } = await open(Popup, new Site(properties));
  close();
  return settings.group.getRawValue();
}

/**
 * The same record serves all events, and each uses the parts it needs: "what" picks a field,
 * "like" one of the two ways, and "outcome" the fate of a change.
 */
const EVENT = fc.record({
  event: fc.constantFrom('choice', 'apply', 'mode', 'colleague', 'undone', 'news', 'first answer', 'last answer'),
  what: fc.nat(),
  like: fc.nat(1),
  outcome: fc.constantFrom<Outcome>('accepted', 'refused', 'lost', 'done, but lost'),
});

beforeEach(() => {
  // Time moves only as the test advances it, so delays in the popups' code cost no waiting and
  // fall in the same order on each run.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => void vi.useRealTimers());

test.each(POPUPS)('%o: what stands there without an apply button is what the site holds', async (Popup, ...ways) => {
  // Choices are read from opened popups rather than taken from the lists, because a form may hold
  // fields that the site doesn't know, such as the tariff's switch.
  const choices = [await shownWith(Popup, ways[0]), await shownWith(Popup, ways[1])];
  // The remainder keeps the number in range: with 6 fields, 13 picks index 1, the second.
  const oneOf = (values: Properties, what: number) => Object.entries(values)[what % Object.keys(values).length];

  const live = async (events: (typeof EVENT extends fc.Arbitrary<infer E> ? E : never)[]) => {
    const site = new Site(ways[0]);
    const { settings, apply, draw, close } = await open(Popup, site);
    const happen: Record<string, (event: (typeof events)[number]) => unknown> = {
      choice: ({ what, like }) => settings.change(...oneOf(choices[like], what)),
      // The button waits for the answer.
      apply: () => site.answers.length === 0 && apply(),
      // Written with its tap.
      mode: ({ like: way }) =>
        [HeatPump, SingleThreshold].includes(Popup as never) &&
        site.edge.changeProperties(site.websocket, CONTROLLER, [{ name: 'mode', value: ways[way]['mode'] }]).catch(() => undefined),
      // The site changes here without telling anyone. The popup can't know until 'news' comes or
      // the configuration is asked for again.
      colleague: ({ what, like }) => (site.properties = { ...site.properties, ...Object.fromEntries([oneOf(ways[like], what)]) }),
      undone: () => (site.properties = ways[0]),
      news: () => site.tell(),
      'first answer': () => site.answers.shift()?.(),
      'last answer': () => site.answers.pop()?.(),
    };
    for (const event of events) {
      // Set before the event happens, since a change that it sends takes its outcome from here.
      site.outcome = event.outcome;
      happen[event.event](event);
      // Promises settle first, then draw() runs the effects that follow from them, so the next
      // event meets a popup that has caught up.
      await vi.advanceTimersByTimeAsync(0);
      draw();
    }
    // Everything held back comes in at the end: the site's present configuration, then the waiting
    // answers, then two seconds for timers that are still running.
    site.tell();
    site.answers.forEach(answer => answer());
    await vi.advanceTimersByTimeAsync(2000);
    // A dirty form holds choices that were not applied, so it may rightly differ from the site.
    if (!settings.isDirty()) {
      expect(settings.group.getRawValue()).toEqual(await shownWith(Popup, site.properties));
    }
    close();
  };
  // The fixed seed gives every run the same 50 sequences of up to ten events for each popup, so a
  // failure can be repeated.
  await fc.assert(fc.asyncProperty(fc.array(EVENT, { maxLength: 10 }), live), { seed: 1, numRuns: 50 });
});
