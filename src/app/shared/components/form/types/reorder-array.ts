/*
 * Lets the user fill a list from given choices, take entries out and change their order. The form
 * control holds only the values, and `chosen` looks up their choices anew at each read, so the
 * control alone decides what is in the list and in which order. Adding, removing and moving each
 * build a new array and hand it to `updateValue`. Two signals beside it hold the choice to be
 * added next and those taken out.
 */
import { afterNextRender, Component, inject, Injector, type OnInit, signal } from '@angular/core';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { ReorderEndEventDetail } from '@ionic/core';
import { FieldType, type FieldTypeConfig, type FormlyFieldProps, FormlyValidationMessage } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import add from 'ionicons-svg/add.svg' with { loader: 'text' };
import lockClosedOutline from 'ionicons-svg/lock-closed-outline.svg' with { loader: 'text' };
import reorderThreeOutline from 'ionicons-svg/reorder-three-outline.svg' with { loader: 'text' };
import trash from 'ionicons-svg/trash.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { type OptionConfig, stateOf } from '../option-groups';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  selectOptions?: OptionConfig[];
  allowDuplicates?: boolean;
}

/** A list whose entries the user picks and puts in order, by dragging or with the arrow keys. */
@Component({
  selector: 'ax-reorder-array-type',
  imports: [FormlyValidationMessage, Icon, IonReorder, IonReorderGroup, IonSelect, IonSelectOption, TranslatePipe],
  templateUrl: './reorder-array.html',
  styleUrl: './reorder-array.css',
})
export class FormlyReorderArrayComponent extends FieldType<FieldTypeConfig<Props>> implements OnInit {
  protected readonly requiredLabel = requiredLabel;
  /**
   * While this is undefined, or a choice that is no longer available, `itemToAdd` falls back to
   * the first available one.
   */
  protected readonly wanted = signal<OptionConfig | undefined>(undefined);
  /** What the user has taken out is offered again after all others. */
  private readonly removed = signal<OptionConfig[]>([]);
  /**
   * `moveByKey` runs outside of an injection context, where `afterNextRender` needs to be given an
   * injector.
   */
  private readonly injector = inject(Injector);

  constructor() {
    super();
    addIcons({ add, lockClosedOutline, reorderThreeOutline, trash });
  }

  /** A value that is no choice is left out. */
  protected get chosen(): OptionConfig[] {
    // `flat` lets a single value pass as a list of one. Where `find` has no match, the empty array
    // adds nothing to the result.
    const choices = [this.formControl.value]
      .flat()
      .flatMap(value => this.props.selectOptions?.find(choice => choice.value === value) ?? []);
    // The first of equal entries keeps its place: b, a, b becomes b, a. The Set compares objects,
    // which works because `find` gives the same object for the same value.
    return this.props.allowDuplicates ? choices : [...new Set(choices)];
  }

  protected get available(): OptionConfig[] {
    const { selectOptions = [], allowDuplicates } = this.props;
    const [chosen, removed] = [this.chosen, this.removed()];
    // `filter` makes a copy, so `sort` doesn't touch the props. What was never removed has the
    // index -1 and comes first, in its given order. After removing a, b and a again, a has 2 and b
    // has 1, so a comes last.
    return allowDuplicates
      ? selectOptions
      : selectOptions.filter(choice => !chosen.includes(choice)).sort((a, b) => removed.lastIndexOf(a) - removed.lastIndexOf(b));
  }

  protected get itemToAdd(): OptionConfig | undefined {
    return this.available.find(choice => choice === this.wanted()) ?? this.available[0];
  }

  /**
   * Puts the cleaned list into the control too, so that it holds the same entries as the rows from
   * the start.
   */
  ngOnInit(): void {
    this.formControl.setValue(this.chosen.map(({ value }) => value));
  }

  protected isLocked(choice: OptionConfig): boolean {
    return !!stateOf(choice, 'locked', this.field);
  }

  protected doReorder({ from, to, complete }: ReorderEndEventDetail): void {
    // The rows follow the value; the kit shall only put back what was dragged.
    complete(false);
    this.move(from, to);
  }

  protected moveByKey(event: Event, from: number, step: number): void {
    event.preventDefault();
    const list = (event.target as Element).closest('ion-reorder-group')!;
    if (this.move(from, from + step)) {
      // The row has its new place only after the next drawing, so the focus waits for it. The
      // cursor thus stays with the moved entry, and the next key press moves it further.
      afterNextRender(() => list.children[from + step].querySelector('button')?.focus(), { injector: this.injector });
    }
  }

  protected removeItem(index: number): void {
    // Has to come before `updateValue`: after it, `chosen` would have another entry at this index,
    // or none.
    this.removed.update(removed => [...removed, this.chosen[index]]);
    this.updateValue(this.chosen.toSpliced(index, 1));
  }

  protected addItem(choice: OptionConfig): void {
    this.updateValue([...this.chosen, choice]);
    // Where duplicates are allowed, the same choice stays selected for adding it again. Otherwise
    // it is no longer available, and the selection starts anew.
    this.wanted.set(this.props.allowDuplicates ? choice : undefined);
  }

  /** A locked entry doesn't give up its place. */
  private move(from: number, to: number): boolean {
    const { chosen } = this;
    // Beyond either end `chosen[to]` is undefined, so a step up from the first row or down from
    // the last is refused.
    const isAllowed = from !== to && !!chosen[to] && !this.isLocked(chosen[to]);
    if (isAllowed) {
      // `to` is the place in the finished list: moving 0 to 2 in [a, b, c] first leaves [b, c],
      // then gives [b, c, a].
      this.updateValue(chosen.toSpliced(from, 1).toSpliced(to, 0, chosen[from]));
    }
    return isAllowed;
  }

  private updateValue(chosen: OptionConfig[]): void {
    this.formControl.markAsDirty();
    this.formControl.markAsTouched();
    this.formControl.setValue(chosen.map(({ value }) => value));
  }
}
