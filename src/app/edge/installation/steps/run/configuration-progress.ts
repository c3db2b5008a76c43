/*
 * Turns the signals of a configuration run into text, without changing anything about the run.
 * Trouble shows whenever the run has some, also beside the present phase. Below it stands either
 * what is being done, with the time left until the function test, or the hint that a run is due.
 * That hint needs a run that is neither under way nor done.
 */
import { Component, computed, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { interval } from 'rxjs';
import { BaseMode, ConfigurationState } from '../../configuration/configuration-object';
import { Doing } from '../doing';
import { type ConfigurationRun, EXECUTE } from './configuration-run';

/** Says what a run is doing at the moment, what has gone wrong with it, and whether one is due. */
@Component({
  selector: 'ax-configuration-progress',
  imports: [Doing, TranslatePipe],
  template: `
    @if (run().trouble(); as trouble) {
      <p class="hint" role="alert" [class]="trouble.level === 'danger' ? 'stop' : 'care'">
        {{ trouble.key | translate }}
        @if (trouble.replaced) {
          {{ 'INSTALLATION.CONFIGURATION_EXECUTE.REPLACED' | translate: trouble }}
        }
        @if (trouble.reliant) {
          {{ 'INSTALLATION.CONFIGURATION_EXECUTE.RELIANT' | translate: trouble }}
        }
      </p>
    }
    @if (doing(); as doing) {
      <ax-doing [remaining]="remaining()">{{ doing | translate: counts() }}</ax-doing>
    } @else if (run().isDue() && !run().isDone()) {
      <p class="hint care">{{ 'INSTALLATION.CONFIGURATION_EXECUTE.DUE' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ConfigurationProgress {
  readonly run = input.required<ConfigurationRun>();

  /**
   * Its value doesn't matter; it only changes once a second. The subscription ends with the
   * component.
   */
  private readonly second = toSignal(interval(1000));

  /**
   * Also goes into the translated text as parameters, so the names "done" and "count" must match
   * the placeholders there.
   */
  protected readonly counts = computed(() => {
    const objects = this.run().objects();
    return { done: objects.filter(({ configState }) => configState === ConfigurationState.Configured).length, count: objects.length };
  });

  protected readonly doing = computed(() => {
    const { phase, trouble } = this.run();
    // Trouble during the start phase comes from the configuring before it: a partly failed run is
    // still tested, and the text says so.
    const names = { building: 'BUILDING', configuring: this.configuring(), starting: trouble() ? 'AFTER_FAILURE' : 'STARTING' };
    const now = phase();
    // Without a phase this is null, and the template turns to the hint that a run is due.
    return now && `${EXECUTE}.DOING.${names[now]}`;
  });

  /** Until the function test, as "1:05". */
  protected readonly remaining = computed(() => {
    if (this.run().phase() !== 'starting') {
      return null;
    }
    // Reading it makes the countdown run: the clock is no signal, so nothing else would trigger a
    // new calculation. It comes after the return, so that other phases don't recalculate each
    // second.
    this.second();
    // Stops at zero if the test begins later than planned. With 65,400 ms left it gives 65.
    const seconds = Math.max(0, Math.round((this.run().testAt() - Date.now()) / 1000));
    // 65 seconds become "1:05"; without the padding it would be "1:5".
    return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
  });

  /**
   * Picks the last part of the translation key. Clearing goes first, whatever the counts say.
   */
  private configuring(): string {
    const { done, count } = this.counts();
    if (this.run().isClearing()) {
      return 'CLEARING';
    }
    const isAppOnItsWay = this.run()
      .objects()
      .some(({ baseMode, configState }) => baseMode === BaseMode.AppManager && configState === ConfigurationState.Configuring);
    // With 3 of 5 objects done it says CREATING, but INSTALLING as soon as an app is being
    // configured. With 5 of 5 it is INSTALLING as well.
    return done < count && !isAppOnItsWay ? 'CREATING' : 'INSTALLING';
  }
}
