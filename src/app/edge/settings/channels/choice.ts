import { afterRenderEffect, Component, computed, type ElementRef, input, linkedSignal, model, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { matchAll } from '@shared/utils/array-utils';
import { uuid } from '@shared/utils/uuid';

export interface Option {
  readonly value: string;
  readonly label: string;
}

// A battery has thousands of channels. So many are drawn, and more as the list is scrolled.
const PORTION = 20;

/** A choice among very many: typing narrows the list, the arrow keys and Enter pick from it. */
@Component({
  selector: 'ax-choice',
  imports: [Icon, TranslatePipe],
  templateUrl: './choice.html',
  styleUrl: './choice.css',
})
export class Choice {
  readonly label = input.required<string>();
  /** Null while they are on their way. */
  readonly options = input.required<readonly Option[] | null>();
  readonly disabled = input(false);
  readonly value = model('');

  private readonly field = viewChild.required<ElementRef<HTMLElement>>('text');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  protected readonly id = `choice-${uuid()}`;
  /** Null while the list is closed. */
  protected readonly query = signal<string | null>(null);
  protected readonly chosenLabel = computed(() => this.options()?.find(({ value }) => value === this.value())?.label ?? '');
  private readonly matches = computed(() => {
    const words = this.query()?.toLowerCase().split(' ');
    return words ? (this.options() ?? []).filter(({ label }) => matchAll(words, [label.toLowerCase()])) : [];
  });
  protected readonly active = linkedSignal({ source: this.matches, computation: () => 0 });
  private readonly count = linkedSignal({ source: this.matches, computation: () => PORTION });
  protected readonly shown = computed(() => this.matches().slice(0, this.count()));

  constructor() {
    addIcons({ chevronDownOutline });
    afterRenderEffect(() => this.list()?.nativeElement.scrollIntoView({ block: 'nearest' }));
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  protected open(): void {
    this.query.update(query => query ?? '');
  }

  protected type(text: string): void {
    // The first letter begins a new search, though the field still showed what was chosen.
    this.query.set(this.query() === null ? text.replace(this.chosenLabel(), '') : text);
    this.list()?.nativeElement.scrollTo(0, 0);
  }

  protected choose(option: Option | undefined): void {
    if (option) {
      this.value.set(option.value);
      this.query.set(null);
    }
  }

  protected move(event: Event, step: number): void {
    event.preventDefault();
    this.active.update(active => Math.max(0, Math.min(active + step, this.shown().length - 1)));
    this.open();
    this.list()?.nativeElement.children[this.active()]?.scrollIntoView({ block: 'nearest' });
  }

  protected growNearEnd({ scrollTop, scrollHeight, clientHeight }: HTMLElement): void {
    if (scrollHeight - scrollTop < 2 * clientHeight) {
      this.count.update(count => count + PORTION);
    }
  }
}
