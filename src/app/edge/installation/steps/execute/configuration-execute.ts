import { afterRenderEffect, Component, computed, DestroyRef, type ElementRef, inject, type OnInit, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import readerOutline from 'ionicons-svg/reader-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ConfigurationState, FunctionState, type TrackedObject } from '../../configuration/configuration-object';
import { InstallationViewComponent } from '../installation-view';
import { ConfigurationProgress } from '../run/configuration-progress';
import { type ConfigurationRun, ConfigurationRuns } from '../run/configuration-run';
import { Step } from '../step';
import { SIGNS, StateSign } from './state-sign';

/** Writes the system that the installer has described onto the site, and shows how each component fares. */
@Component({
  selector: 'configuration-execute',
  imports: [ConfigurationProgress, Icon, InstallationViewComponent, IonButton, StateSign, TranslatePipe],
  templateUrl: './configuration-execute.html',
  styleUrl: './configuration-execute.css',
})
export class ConfigurationExecuteComponent extends Step implements OnInit {
  private readonly runs = inject(ConfigurationRuns);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly legend = SIGNS;
  protected run!: ConfigurationRun;
  /** A model with a note on its battery shows it at the first press of Next, and goes on at the second. */
  protected readonly isNoteShown = signal(false);
  private readonly note = viewChild<ElementRef<HTMLElement>>('note');
  private readonly testWait = computed(() => this.ibn().facts.WAIT_FOR_BATTERY_SERIAL_NUMBERS);

  constructor() {
    super();
    addIcons({ playOutline, readerOutline });
    // The note has pushed the button that was just pressed out of sight.
    afterRenderEffect(() => this.note()?.nativeElement.scrollIntoView({ block: 'center' }));
  }

  ngOnInit(): void {
    this.run = this.runs.open(this.edge(), this.destroyRef);
    void this.run.startOnFreshSite(this.ibn(), this.testWait());
  }

  protected startConfiguration(): void {
    void this.run.start(this.ibn(), this.testWait());
  }

  protected isDone({ configState, functionState }: TrackedObject): boolean {
    return configState === ConfigurationState.Configured && functionState === FunctionState.Ok;
  }

  protected onNextClicked(): void {
    if (this.ibn().facts.showNote && !this.isNoteShown()) {
      this.isNoteShown.set(true);
    } else {
      this.nextViewEvent.emit();
    }
  }
}
