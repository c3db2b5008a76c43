/*
 * Shows the checklist for the inverter and, once it is complete, lets the installer start a
 * configuration run. The run belongs to the site and reports whether it is waiting, has ended, is
 * done or is in trouble. Start opens only with all items ticked, and again after trouble. Next
 * needs a run that is done, and also the full checklist if that run has not ended here. Each
 * change of the form passes through a check that keeps the ticks in order.
 */
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { Checklist } from '../../answers';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { BatteryTarget, GridSetting } from '../../enums';
import type { Maxil92Ibn } from '../../systems/maxil/maxil-92';
import { FormStep, FormStepView, type Question } from '../form-step';
import { ConfigurationProgress } from '../run/configuration-progress';
import { type ConfigurationRun, ConfigurationRuns } from '../run/configuration-run';
import { checklistFields } from './checklist-fields';
import { areAllFieldsChecked, untickedBelowOpenItem } from './order';

/** Leads through the inverter's own setup. Then the site is configured once more, now with a battery that starts by itself. */
@Component({
  selector: 'protocol-checklist',
  imports: [ConfigurationProgress, FormStepView, Icon, IonButton, TranslatePipe],
  template: `
    <ax-form-step
      iconName="clipboard-outline"
      [step]="this"
      [header]="'INSTALLATION.PROTOCOL_CHECKLIST_PAGE_TITLE' | translate"
      [isWaiting]="run.isWaiting()"
      [isNextDisabled]="!isDone()"
    >
      <p>{{ 'INSTALLATION.PROTOCOL_CHECKLIST.TIMEOUT_NOTE' | translate: { timeoutInMinutes } }}</p>
      <ion-button fill="outline" expand="block" [disabled]="!canStart()" (click)="startConfiguration()">
        <ax-icon slot="start" name="play-outline" aria-hidden="true" />
        {{ 'INSTALLATION.CONFIGURATION_EXECUTE.START' | translate }}
      </ion-button>
      <ax-configuration-progress [run]="run" />
    </ax-form-step>
  `,
})
export class ProtocolChecklistComponent extends FormStep<Checklist, Maxil92Ibn> {
  private readonly runs = inject(ConfigurationRuns);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Set in ask, not in the constructor. The computed values and the template read it, so they must
   * not be evaluated before ask has run.
   */
  protected run!: ConfigurationRun;
  /**
   * The delay is in milliseconds, the note in the template speaks of minutes.
   */
  protected readonly timeoutInMinutes = ComponentConfigurator.DELAY_FUNCTION_TEST / 60_000;
  /** Once for each visit, unless something went wrong. */
  protected readonly canStart = computed(
    () => areAllFieldsChecked(this.answers()) && !this.run.isWaiting() && (!this.run.hasEnded() || this.run.trouble() !== null),
  );

  /** On a later visit, the site itself tells. */
  protected readonly isDone = computed(() => this.run.isDone() && (this.run.hasEnded() || areAllFieldsChecked(this.answers())));

  constructor() {
    super();
    addIcons({ playOutline });
    // takeUntilDestroyed without an argument needs an injection context, so the subscription has
    // to be made in the constructor.
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.keepOrder());
  }

  protected ask(ibn: Maxil92Ibn): Question<Checklist> {
    const { checklist, gridSetting, batteryStartStopTarget } = ibn.answers;
    this.run = this.runs.open(this.edge(), this.destroyRef);
    // In this class, AUTO is set only when the configuration is started, so finding it here means
    // that a start was made earlier. The run then checks the site instead of configuring it anew,
    // unless it is still waiting for an earlier request.
    if (batteryStartStopTarget === BatteryTarget.AUTO && !this.run.isWaiting()) {
      void this.run.check(ibn);
    }
    return { record: checklist, fields: checklistFields(gridSetting ?? GridSetting.VDE_AR_N_4105, this.translate) };
  }

  protected startConfiguration(): void {
    // Has to come before the start, because the run is handed this same model and the new target
    // is to be part of it.
    this.ibn().answers.batteryStartStopTarget = BatteryTarget.AUTO;
    void this.run.start(this.ibn());
  }

  private keepOrder(): void {
    // patchValue makes the form emit again and so calls this method a second time. That pass finds
    // no ticks below the open item and stops. Without the length check, even an empty patch would
    // emit, and the calls would never end.
    const unticked = untickedBelowOpenItem(this.ibn().answers.checklist);
    if (Object.keys(unticked).length > 0) {
      this.form.patchValue(unticked);
    }
  }
}
