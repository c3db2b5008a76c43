import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { take } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { isUndecided } from '@shared/jsonrpc/base';
import { redact } from '@shared/connection/redact';
import { Service, type ToastLevel } from '@shared/service/service';
import { ComponentConfigurator, type Replaced } from '../../configuration/component-configurator';
import { ConfigurationState, FunctionState } from '../../configuration/configuration-object';
import { IbnUtils } from '../../ibn-utils';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { store } from '../../store';
import { listComponents } from './list-components';
import { removeOtherSystems } from './remove-other-systems';
import { isConfigurationDue, readHeldSystem } from './site-systems';

export const EXECUTE = 'INSTALLATION.CONFIGURATION_EXECUTE';

const LONG_TOAST_MS = 5000;

interface Trouble extends Partial<Replaced> {
  readonly key: string;
  readonly level: ToastLevel;
}

const FAILED_TEST: Trouble = { key: `${EXECUTE}.FUNCTION_TEST_ERROR`, level: 'warning' };
const NO_ANSWER: Trouble = { key: `${EXECUTE}.NO_ANSWER`, level: 'warning' };

/** While the devices start, the function test waits. */
export type RunPhase = 'building' | 'configuring' | 'starting';

/**
 * Writes a system onto a site and tests it, as often as the installer asks, and tells how that goes.
 * Once under way it goes on to its end, also when its step is no longer on the screen.
 */
export class ConfigurationRun {
  readonly phase = signal<RunPhase | null>(null);
  readonly isWaiting = computed(() => this.phase() !== null);
  /** When the function test will begin, in milliseconds since 1970. */
  readonly testAt = signal(0);
  /** A run of this visit has ended, however it went. */
  readonly hasEnded = signal(false);
  /** The site holds something else than the answers; null while nobody can tell. */
  readonly isDue = signal<boolean | null>(null);
  /** The installer may go on. After a failed run, too: no protocol is sent before the site holds what it tells. */
  readonly isDone = computed(() => this.hasEnded() || this.isDue() === false);
  /** What the installer must know until the next try: a toast is soon missed during minutes of waiting. */
  readonly trouble = computed(() => this.toldTrouble() ?? (this.hasEnded() && !this.isWaiting() ? this.testTrouble() : null));
  private readonly toldTrouble = signal<Trouble | null>(null);

  private readonly configurator = signal<ComponentConfigurator | null>(null);
  readonly objects = computed(() => this.configurator()?.getConfigurationObjectsToBeConfigured() ?? []);

  /** Something that isn't listed may have to go, too. */
  readonly isClearing = computed(() => this.configurator()?.anyHasConfigurationState(ConfigurationState.PreConfigured) ?? false);

  private watchers = 0;
  private hasLoginEnded = false;

  constructor(
    private readonly edge: Edge,
    private readonly service: Service,
  ) {
    service.loginEnded.pipe(take(1)).subscribe(() => (this.hasLoginEnded = true));
  }

  watch(step: DestroyRef): void {
    this.watchers++;
    step.onDestroy(() => {
      this.watchers--;
      this.stopUnwatchedTest();
    });
  }

  /** Configures a fresh site at once. Whether an existing configuration is overwritten is for the installer to say. */
  async startOnFreshSite(ibn: StorageSystemIbn, testWait: number): Promise<void> {
    const configurator = this.isWaiting() ? null : await this.build(ibn);
    if (configurator?.anyHasConfigurationState(ConfigurationState.PreConfigured)) {
      this.tellTrouble('EXISTING_CONFIGURATION', 'warning', LONG_TOAST_MS, configurator.nameReplaced());
    } else if (configurator && this.watchers > 0) {
      await this.run(configurator, testWait);
    }
  }

  async start(ibn: StorageSystemIbn, testWait = ComponentConfigurator.DELAY_FUNCTION_TEST): Promise<void> {
    if (!this.isWaiting()) {
      const configurator = await this.build(ibn, true);
      await (configurator && this.run(configurator, testWait));
      this.hasEnded.set(true);
    }
  }

  /** Finds out whether the site holds the answers already. */
  async check(ibn: StorageSystemIbn): Promise<void> {
    try {
      this.isDue.set(await isConfigurationDue(ibn, this.edge, this.service.websocket));
    } catch (failure) {
      this.tellFailure(failure, 'UNDEFINED_COMPONENT_CONFIGURATOR');
    }
  }

  private async build(ibn: StorageSystemIbn, isOverwriting = false): Promise<ComponentConfigurator | null> {
    this.phase.set('building');
    this.toldTrouble.set(null);
    this.configurator()?.stopFunctionTests();
    this.configurator.set(null);
    try {
      const { edge, service } = this;
      const found = await readHeldSystem(edge, service.websocket, ibn);
      this.isDue.set(await isConfigurationDue(ibn, edge, service.websocket, found));
      const held = isOverwriting ? await removeOtherSystems(ibn, found, edge, service.websocket) : found;
      const configurator = await listComponents(ibn, held, edge, service);
      ibn.setRequiredControllers();
      configurator.requiredControllers = ibn.answers.requiredControllerIds;
      if (store.isAbout(edge.id)) {
        IbnUtils.addIbnToSessionStorage(ibn);
      }
      this.configurator.set(configurator);
      return configurator;
    } catch (failure) {
      // With the next connection the step begins anew.
      if (this.service.websocket.status === 'online') {
        this.tellFailure(failure, 'UNDEFINED_COMPONENT_CONFIGURATOR');
      }
      return null;
    } finally {
      this.phase.set(null);
    }
  }

  private async run(configurator: ComponentConfigurator, testWait: number): Promise<void> {
    if (store.isAbout(this.edge.id)) {
      store.write('configuring', 'true');
    }
    const isAnswered = await this.configure(configurator);
    if (!this.hasLoginEnded && store.isAbout(this.edge.id)) {
      store.remove('configuring');
    }
    if (isAnswered) {
      await this.test(configurator, testWait);
    } else {
      await configurator.whenEnded();
    }
    this.hasEnded.set(true);
    this.phase.set(null);
    if (this.trouble()?.key !== NO_ANSWER.key) {
      // Green would be taken for the word that all is well.
      this.tell('FINISH_FUNCTION_TEST', this.trouble() ? 'warning' : 'success');
    }
    this.stopUnwatchedTest();
  }

  /** False if the site went away in the midst of it: then there is nothing to test. */
  private async configure(configurator: ComponentConfigurator): Promise<boolean> {
    this.phase.set('configuring');
    this.toldTrouble.set(null);
    try {
      await configurator.start();
      this.tell('SUCCESSFULLY_CONFIGURED', 'success');
      return true;
    } catch (failure) {
      this.tellFailure(failure, 'PARTIAL_CONFIGURATION');
      return !isUndecided(failure);
    }
  }

  private async test(configurator: ComponentConfigurator, wait: number): Promise<void> {
    this.phase.set('starting');
    this.testAt.set(Date.now() + wait);
    this.tell('START_FUNCTION_TEST', 'warning', LONG_TOAST_MS);
    // After a refused app the components may still be on their way. No second run starts beside them.
    await Promise.all([configurator.startFunctionTest(wait), configurator.whenEnded()]);
  }

  private stopUnwatchedTest(): void {
    if (this.watchers === 0) {
      this.configurator()?.stopFunctionTests();
    }
  }

  private testTrouble(): Trouble | null {
    const configurator = this.configurator();
    if (!configurator || configurator.allHaveFunctionState(FunctionState.Undefined)) {
      return NO_ANSWER;
    }
    return configurator.allHaveFunctionState(FunctionState.Ok) ? null : FAILED_TEST;
  }

  private tellFailure(failure: unknown, name: string): void {
    console.warn('The configuration failed', redact(failure));
    if (isUndecided(failure)) {
      this.tellTrouble('NO_ANSWER', 'warning');
    } else {
      this.tellTrouble(name, 'danger');
    }
  }

  private tellTrouble(name: string, level: ToastLevel, duration?: number, replaced?: Replaced): void {
    this.toldTrouble.set({ key: `${EXECUTE}.${name}`, level, ...replaced });
    // A step that is there to show it says it already.
    if (this.watchers === 0) {
      this.tell(name, level, duration);
    }
  }

  private tell(name: string, level: ToastLevel, duration?: number): void {
    // It is no business of the login page, nor of the next login, which may have started a run of its own.
    if (!this.hasLoginEnded) {
      void this.service.toast(this.service.translate.instant(`${EXECUTE}.${name}`), level, duration);
    }
  }
}

/** Sees to it that a site has one run at a time. */
@Injectable({ providedIn: 'root' })
export class ConfigurationRuns {
  private readonly service = inject(Service);
  private readonly runs = new WeakMap<Edge, ConfigurationRun>();

  /** The run that is under way on this site, as after a lost connection; else a new one. */
  open(edge: Edge, step: DestroyRef): ConfigurationRun {
    const last = this.runs.get(edge);
    const run = last?.isWaiting() ? last : new ConfigurationRun(edge, this.service);
    this.runs.set(edge, run);
    run.watch(step);
    return run;
  }
}
