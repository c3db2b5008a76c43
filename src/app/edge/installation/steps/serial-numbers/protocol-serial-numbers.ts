/*
 * Fills one form per battery tower from what the site reads and what was typed before, and puts
 * the checked numbers into the model's answers. Control starts in ngOnInit, which picks the counts
 * to begin with, and goes through initializeAllFields, which reads the site, builds the forms and
 * renews the draft. Changed counts take the same path again through saveSettings. The draft shares
 * its records with the forms, so leaving the step in either direction only has to hand the draft
 * over to the answers.
 */
import { Component, computed, DestroyRef, ElementRef, inject, type OnInit, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GeneratedForm } from '@shared/components/form/form';
import { Service, type ToastLevel } from '@shared/service/service';
import type { TowerCounts, TypedSerialNumbers } from '../../answers';
import { View } from '../../enums';
import { SERIAL_NUMBERS } from '../../systems/battery';
import type { SerialNumberForm } from '../../systems/storage-system-ibn';
import { Doing } from '../doing';
import { showFirstInvalid } from '../form-step';
import { InstallationViewComponent } from '../installation-view';
import { Step } from '../step';
import { duplicatesOf, extractSerialNumbers, takeReading } from './serial-entries';

/**
 * Compares the JSON text, so the order of the keys counts too: the same numbers under keys in
 * another order are taken as different.
 */
const isSame = (counts: TowerCounts, others: TowerCounts) => JSON.stringify(counts) === JSON.stringify(others);

/** Reads the serial numbers that the site knows by now, and lets the installer complete them, tower by tower. */
@Component({
  selector: 'protocol-serial-numbers',
  imports: [Doing, GeneratedForm, InstallationViewComponent, IonButton, TranslatePipe],
  templateUrl: './protocol-serial-numbers.html',
  styleUrl: './protocol-serial-numbers.css',
})
export class ProtocolSerialNumbersComponent extends Step implements OnInit {
  private readonly service = inject(Service);
  private readonly destroyRef = inject(DestroyRef);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  protected readonly isWaiting = signal(true);
  /**
   * Null until the first reading is done. The handlers assert that it is set, so they must not run
   * before that.
   */
  protected readonly setup = signal<{ form: FormGroup; fields: FormlyFieldConfig[]; counts: TowerCounts } | null>(null);
  protected readonly forms = signal<SerialNumberForm[]>([]);
  protected readonly isReadIncomplete = signal(false);
  protected readonly isProtocolNext = computed(() => !this.ibn().views.includes(View.ProtocolChecklist));

  async ngOnInit(): Promise<void> {
    const ibn = this.ibn();
    const draft = this.draft().typed as TypedSerialNumbers | undefined;
    if (draft) {
      // After an interruption all is as it was, also where the installer has corrected the site.
      await this.initializeAllFields(draft, true);
      return;
    }
    const before = ibn.answers.typedSerialNumbers;
    const told = await ibn.getPreSettingInformationFromEdge(this.edge(), this.service.websocket, before?.told);
    // Corrected counts last as long as the site tells the same as at the earlier visit. If it told
    // 5 modules and the installer made that 6, a site that still tells 5 leaves the 6 in place,
    // but one that now tells 7 sets all three records to 7.
    const battery = before && isSame(told, before.told) ? before : { told, counts: told, typedCounts: told };
    // The order of the spreads matters: the counts just decided replace those of the earlier
    // visit, while its towers and readings are kept.
    await this.initializeAllFields({ towers: [], ...before, ...battery });
    // The step may have been left during the awaits, and a warning would then appear over another
    // screen.
    if (!this.destroyRef.destroyed && battery.counts.numberOfModulesPerTower < ibn.facts.defaultNumberOfModules) {
      this.toast('READ_DESCRIPTION', 'danger');
    }
  }

  protected saveSettings(): void {
    const { form, counts } = this.setup()!;
    if (form.invalid) {
      form.markAllAsTouched();
      this.toast('ENTER_VALID_ADDRESS', 'warning');
    } else {
      // The copy fixes the counts now applied, while the form can go on changing the record it
      // writes into.
      void this.initializeAllFields({ ...this.typed(), counts: { ...counts } });
    }
  }

  override onPreviousClicked(): void {
    // The next visit starts with an empty draft and finds the entries here instead.
    this.ibn().answers.typedSerialNumbers = this.typed();
    super.onPreviousClicked();
  }

  protected onNextClicked(): void {
    const { form, counts } = this.setup()!;
    // Counts that were edited but not yet applied make this click rebuild the fields and stay on
    // the step. With 6 modules typed and fields for 5, the sixth number could not have been
    // entered yet.
    if (form.valid && !isSame(counts, this.typed().counts)) {
      this.saveSettings();
      return;
    }
    const groups = [form, ...this.forms().map(({ formTower }) => formTower)];
    if (groups.some(({ invalid }) => invalid)) {
      showFirstInvalid(this.element, ...groups);
      if (form.invalid) {
        this.toast('READ_DESCRIPTION', 'danger');
      }
      return;
    }
    const ibn = this.ibn();
    const towers = this.forms().map(extractSerialNumbers);
    ibn.answers.serialNumbers = { modules: towers.flat() };
    // Numbers are compared within one tower. The header is added to the labels only where there
    // are several towers to tell apart.
    const duplicates = this.forms().flatMap(({ header }, tower) => {
      const labels = duplicatesOf(towers[tower]).join(', ');
      return labels ? [towers.length > 1 ? `${labels} (${header})` : labels] : [];
    });
    if (duplicates.length > 0) {
      this.toast('SAME_SERIAL_NUMBERS', 'warning', { serialNumbers: duplicates.join(', ') });
      return;
    }
    ibn.answers.typedSerialNumbers = this.typed();
    this.nextViewEvent.emit(ibn);
  }

  private typed(): TypedSerialNumbers {
    return this.draft().typed as TypedSerialNumbers;
  }

  private async initializeAllFields(typed: TypedSerialNumbers, isInterrupted = false): Promise<void> {
    const { told, counts, read: former = [] } = typed;
    const ibn = this.ibn();
    const { numberOfTowers, numberOfModulesPerTower: modules } = counts;
    this.isWaiting.set(true);
    // All towers are asked at once, and the results still come in tower order, which the indexes
    // below rely on.
    const read = await Promise.all(
      Array.from({ length: numberOfTowers }, (_, tower) =>
        ibn.getSerialNumbersFromEdge(tower, this.edge(), this.service.websocket, modules),
      ),
    );
    // After an interruption the new reading also stands in as the one that was corrected, so
    // nothing counts as news and each typed number stays. Fields left empty are still filled from
    // the site.
    const towers = read.map((numbers, tower) => takeReading(numbers, typed.towers[tower], isInterrupted ? numbers : former[tower]));
    // One fresh record goes to both the form and the draft, so edited counts reach the draft
    // without a further step.
    const typedCounts = { ...typed.typedCounts };
    this.setup.set({ form: new FormGroup({}), fields: ibn.getPreSettingsFields(modules, numberOfTowers, told), counts: typedCounts });
    this.forms.set(ibn.fillSerialNumberForms(numberOfTowers, modules, towers));
    // Looks for module0 up to the last module in the merged numbers, so a typed number fills a gap
    // in the reading. For 3 modules, module0 and module2 alone are not complete.
    const isComplete = (numbers: Record<string, string>) =>
      Array.from({ length: modules }).every((_, module) => numbers[`module${module}`]);
    this.isReadIncomplete.set(!towers.every(isComplete));
    // The forms write into these records. A tower that was taken away by mistake comes back as it was.
    this.draft().typed = {
      told,
      counts,
      typedCounts,
      towers: [...towers, ...typed.towers.slice(numberOfTowers)],
      read: [...read.map((numbers, tower) => ({ ...former[tower], ...numbers })), ...former.slice(numberOfTowers)],
    } satisfies TypedSerialNumbers;
    this.isWaiting.set(false);
  }

  private toast(name: string, level: ToastLevel, params?: Record<string, unknown>): void {
    void this.service.toast(this.service.translate.instant(`${SERIAL_NUMBERS}.${name}`, params), level);
  }
}
