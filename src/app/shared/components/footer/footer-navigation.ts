/*
 * Splits the enabled options into buttons that fit the foot and a rest for the popover. A
 * ResizeObserver watches both the available room and the names, and each change makes measure set
 * the split index anew. The two lists are computed from that one index, so an option is never in
 * both and none gets lost.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonPopover } from '@ionic/angular/ion-popover';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import arrowBackOutline from 'ionicons-svg/arrow-back-outline.svg' with { loader: 'text' };
import { getSplitIndex } from './split';
import { addIcons, Icon } from '@shared/components/icon/icon';

export interface NavigationOption {
  readonly id: string;
  /** The button's text; without it the id. */
  readonly alias?: string;
  /**
   * Absent counts as enabled; only an explicit false hides the option.
   */
  readonly isEnabled?: boolean;
  readonly callback: () => void;
}

/** The foot of a chart page: the way back, and buttons to the pages below. Those without room wait behind "...". */
@Component({
  selector: 'ax-footer-subnavigation',
  imports: [Icon, IonPopover, TranslatePipe],
  templateUrl: './footer-navigation.html',
  styleUrl: './footer-navigation.css',
})
export class FooterNavigationComponent {
  readonly backButton = input(false, { transform: booleanAttribute });
  readonly navigationOptions = input<readonly NavigationOption[]>([]);

  protected readonly navigation = inject(NavController);
  protected readonly options = computed(() => this.navigationOptions().filter(({ isEnabled }) => isEnabled !== false));
  /**
   * How many options stand as buttons. With 2 of five, the first two are buttons and the other
   * three go to the popover. Until the first measurement it is 0, so all of them are in the
   * popover.
   */
  private readonly split = signal(0);
  protected readonly buttons = computed(() => this.options().slice(0, this.split()));
  protected readonly popoverButtons = computed(() => this.options().slice(this.split()));
  /** The tap that opened the popover, which tells it where to stand. */
  protected readonly opening = signal<Event | null>(null);

  private readonly room = viewChild.required<ElementRef<HTMLElement>>('room');
  private readonly names = viewChild.required<ElementRef<HTMLElement>>('names');

  constructor() {
    addIcons({ arrowBackOutline });
    const observer = new ResizeObserver(() => this.measure());
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    // The two elements can be read only once the view is rendered. Observing them also triggers a
    // first callback, so no separate call of measure is needed.
    afterNextRender(() => {
      observer.observe(this.room().nativeElement);
      observer.observe(this.names().nativeElement);
    });
  }

  protected choose({ callback }: NavigationOption): void {
    // Cleared before the callback runs, so the popover's state is reset even if the callback leads
    // to another page or throws.
    this.opening.set(null);
    callback();
  }

  private measure(): void {
    // The resulting index is applied to options(), so the children of names must stand for the
    // same options in the same order.
    const widths = Array.from(this.names().nativeElement.children, name => name.getBoundingClientRect().width);
    this.split.set(getSplitIndex(widths, this.room().nativeElement.clientWidth));
  }
}
