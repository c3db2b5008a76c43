/*
 * Shows projected slides side by side in a clipped window and moves the strip sideways to the
 * current one. A single index drives the shift, the title and which of the two arrows are there. A
 * timer advances it round and round until the user presses an arrow. From then on, the index
 * changes by hand alone.
 */
import { afterNextRender, Component, computed, type ElementRef, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import arrowBackOutline from 'ionicons-svg/arrow-back-outline.svg' with { loader: 'text' };
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ICONS } from '@shared/components/icon/icons';
import type { AdvertWidgets } from '@shared/edge/widgets';
import { whileShown } from '@shared/open-site/own-edge';

// Five seconds on its way, three at rest.
const AUTOPLAY_MS = 8000;

/** The maker's announcements, one after the other. Its children are their slides. */
@Component({
  selector: 'ax-advertisement',
  imports: [FlatWidgetComponent, Icon, TranslatePipe],
  template: `
    <ax-flat-widget [title]="title().rawTitle ?? (title().languageKey ?? '' | translate)" [icon]="{ name: 'ax-megafon', color: 'normal' }">
      @if (index() > 0) {
        <button button type="button" class="icon-button" [attr.aria-label]="'INSTALLATION.BACK' | translate" (click)="swipePrevious()">
          <ax-icon name="arrow-back-outline" aria-hidden="true" />
        </button>
      }
      @if (index() < count() - 1) {
        <button button type="button" class="icon-button" [attr.aria-label]="'INSTALLATION.NEXT' | translate" (click)="swipeNext()">
          <ax-icon name="arrow-forward-outline" aria-hidden="true" />
        </button>
      }
      <div class="window scrolls-sideways">
        <div #slides [style.translate.%]="-100 * index()"><ng-content /></div>
      </div>
    </ax-flat-widget>
  `,
  styles: `
    .window {
      overflow: clip;
    }
    .window > div {
      display: grid;
      grid-auto-columns: 100%;
      grid-auto-flow: column;
      transition: translate 5s ease;
    }
  `,
})
export class AdvertisementComponent {
  readonly advertWidgets = input.required<AdvertWidgets>();

  private readonly slides = viewChild.required<ElementRef<HTMLElement>>('slides');
  /**
   * Zero until the first render, so there is no forward arrow before the slides have been counted.
   */
  protected readonly count = signal(0);
  protected readonly index = signal(0);
  /**
   * The list has to be in the order of the slides, as both go by the same index. An entry that is
   * missing or has no title gets the general one.
   */
  protected readonly title = computed(
    () => this.advertWidgets().list[this.index()]?.title ?? { rawTitle: `${environment.edgeShortName} - App` },
  );
  /** Whoever turns the slides wants to read at his own pace. */
  private isTurnedByHand = false;

  constructor() {
    addIcons({ ...ICONS, arrowBackOutline, arrowForwardOutline });
    // The slides are projected content and can be counted only in the rendered page. They are
    // counted once, so a slide added later isn't noticed.
    afterNextRender(() => this.count.set(this.slides().nativeElement.childElementCount));
    whileShown(() => {
      // With three slides the index runs 0, 1, 2 and back to 0. While the count is still zero, the
      // divisor 1 keeps the index at 0, where a division by zero would make it NaN.
      const autoplay = setInterval(() => this.isTurnedByHand || this.index.update(index => (index + 1) % (this.count() || 1)), AUTOPLAY_MS);
      return () => clearInterval(autoplay);
    });
  }

  protected swipePrevious(): void {
    this.swipe(-1);
  }

  protected swipeNext(): void {
    this.swipe(1);
  }

  private swipe(direction: number): void {
    // Never set back, so autoplay stays off as long as this component lives, though the timer goes
    // on ticking.
    this.isTurnedByHand = true;
    // There is no limit here. The template keeps the index in range by offering no way back at 0
    // and no way on at the last slide.
    this.index.update(index => index + direction);
  }
}
