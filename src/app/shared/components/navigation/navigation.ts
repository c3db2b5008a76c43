import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import homeOutline from 'ionicons-svg/home-outline.svg' with { loader: 'text' };
import evcs from '@assets/img/icon/evcs.svg' with { loader: 'text' };
import { NavigationService } from './navigation.service';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Where the sheet comes to rest, as shares of the window's height. */
const HEIGHTS = { lowered: 0.04, resting: 0.1, raised: 0.9 };
// A finger that taps moves a little too.
const TAP_PX = 4;
// Pulled further than this share, the sheet goes all the way.
const PULL = 0.15;

/**
 * A sheet at the bottom of the window that leads from the live screen to the pages below it, and back.
 * It is none of the kit's dialogs: those take the focus, and the Escape key, from a popup that is open beside them.
 */
@Component({
  selector: 'ax-navigation',
  imports: [Icon, TranslatePipe],
  templateUrl: './navigation.html',
  styleUrl: './navigation.css',
  host: { class: 'navigation-sheet', '[class.lowered]': 'height() === HEIGHTS.lowered', '(document:focusin)': 'uncover($event)' },
})
export class NavigationComponent {
  protected readonly HEIGHTS = HEIGHTS;
  protected readonly navigation = inject(NavigationService);
  protected readonly height = signal(HEIGHTS.resting);
  protected readonly draggedTo = signal<number | null>(null);
  protected readonly shownHeight = computed(() => this.draggedTo() ?? this.height());

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private grippedAt: { y: number; px: number } | null = null;
  private wasDragged = false;

  constructor() {
    addIcons({ 'ax-evcs': evcs, flame, homeOutline });
  }

  protected grip({ target, pointerId, clientY }: PointerEvent): void {
    const handle = target as HTMLElement;
    handle.setPointerCapture(pointerId);
    this.grippedAt = { y: clientY, px: handle.parentElement!.offsetHeight };
    this.wasDragged = false;
  }

  protected drag({ clientY }: PointerEvent): void {
    if (this.grippedAt && (this.wasDragged ||= Math.abs(this.grippedAt.y - clientY) > TAP_PX)) {
      this.draggedTo.set(Math.max(0, this.grippedAt.px + this.grippedAt.y - clientY) / innerHeight);
    }
  }

  protected drop(): void {
    const height = this.draggedTo();
    if (height !== null) {
      const { lowered, resting, raised } = HEIGHTS;
      const isRaised = height > (this.height() === raised ? raised - PULL : resting + PULL);
      this.height.set(isRaised ? raised : height > (lowered + resting) / 2 ? resting : lowered);
    }
    this.grippedAt = null;
    this.draggedTo.set(null);
  }

  /** For those who can't drag. A drag with the mouse ends in a click too; one by the keyboard has no `detail`. */
  protected cycle({ detail }: MouseEvent): void {
    if (!this.wasDragged || detail === 0) {
      const heights = Object.values(HEIGHTS);
      this.height.update(height => heights[(heights.indexOf(height) + 1) % heights.length]);
    }
  }

  protected uncover({ target }: Event): void {
    const focused = target as HTMLElement;
    if (!this.element.contains(focused)) {
      this.height.update(height => Math.min(height, HEIGHTS.resting));
    } else if (focused.matches(':focus-visible')) {
      // Browsers think that a page of which a little is seen needs no scrolling.
      focused.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    }
  }
}
