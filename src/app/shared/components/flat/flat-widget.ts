import { Component, input } from '@angular/core';
import { Icon } from '@shared/components/icon/icon';

export interface WidgetIcon {
  readonly name: string;
  /** The source that the card is about: 'primary' production, 'warning' consumption, 'success' storage, 'dark' grid, 'normal' none. */
  readonly color?: string;
  readonly size?: string;
}

/** The frame of every card. With a popup, the whole card is the button that opens it. As `<a axFlatWidget routerLink>`, it leads to a page. */
@Component({
  selector: 'ax-flat-widget, a[axFlatWidget]',
  imports: [Icon],
  template: `
    <div class="card-head">
      @if (img(); as img) {
        <img class="chip" [class.large]="img.large" [src]="img.src" alt="" />
      }
      @if (icon(); as icon) {
        <ax-icon class="chip" [name]="icon.name" aria-hidden="true" />
      }
      @if (title(); as title) {
        <h2>{{ title }}</h2>
      }
      <ng-content select="[button]" />
    </div>
    <div class="card-body"><ng-content /></div>
  `,
  host: {
    '[class]': `'card ion-color-' + (icon()?.color ?? 'primary')`,
    '[class.tappable]': 'popup()',
    '[attr.role]': `popup() ? 'button' : null`,
    '[attr.tabindex]': 'popup() ? 0 : null',
    '(click)': 'open($event)',
    '(keydown.enter)': 'open($event)',
    '(keydown.space)': 'open($event)',
  },
})
export class FlatWidgetComponent {
  readonly title = input<string>();
  readonly icon = input<WidgetIcon>();
  readonly img = input<{ src: string; large?: boolean }>();
  readonly popup = input<(() => unknown) | null>(null);

  protected open(event: Event): void {
    const popup = this.popup();
    // The buttons in the header have jobs of their own.
    if (popup && !(event.target as Element).closest('[button]')) {
      event.preventDefault();
      popup();
    }
  }
}
