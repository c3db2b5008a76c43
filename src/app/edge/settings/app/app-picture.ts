/*
 * Lays a picture over an icon and the app's name, and takes those two away when the picture has
 * loaded. The address follows from the app; the image element's own events then move the state
 * from pending to loaded or failed. A failed image is removed from the page, so the icon and name
 * stay. The state is also the class of the host, which is how a loaded picture gets its white
 * ground.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import appsOutline from 'ionicons-svg/apps-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { App } from '@shared/jsonrpc/app-manager';

/** The site's picture of an app, else the documentation's. Until one is there, and if none comes, the app's name stands in its place. */
@Component({
  selector: 'ax-app-picture',
  imports: [Icon],
  template: `
    @if (state() !== 'loaded') {
      <ax-icon name="apps-outline" aria-hidden="true" />
      <b>{{ app().name }}</b>
    }
    @if (source() && state() !== 'failed') {
      <img alt="" referrerpolicy="no-referrer" [src]="source()" (load)="state.set('loaded')" (error)="state.set('failed')" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      place-content: center;
      justify-items: center;
      gap: var(--ax-space-1);
      box-sizing: border-box;
      aspect-ratio: 3 / 2;
      padding: var(--ax-space-2);
      border-radius: var(--ax-radius-inner);
      background: color-mix(in srgb, var(--ax-normal) 55%, transparent);
      color: var(--ion-text-color);
      font: var(--ax-type-small);
      text-align: center;
      overflow-wrap: anywhere;
    }
    /* pictures are made for a light ground */
    :host(.loaded) {
      background: #ffffff;
    }
    ax-icon {
      font-size: 28px;
    }
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: contain;
    }
  `,
  host: { '[class]': 'state()' },
})
export class AppPicture {
  readonly app = input.required<App>();

  /**
   * Read once, when the component is made: a later change of language doesn't fetch another
   * picture.
   */
  private readonly language = inject(TranslateService).getCurrentLang();
  protected readonly source = computed(() => this.app().image || environment.links.APP_CENTER.APP_IMAGE(this.language, this.app().appId));
  /**
   * Goes back to 'pending' when the address changes, so a new app's picture gets its try even if
   * the former one failed. An app that is renewed with the same address keeps its state, and the
   * picture doesn't flicker.
   */
  protected readonly state = linkedSignal<string, 'pending' | 'loaded' | 'failed'>({ source: this.source, computation: () => 'pending' });

  constructor() {
    addIcons({ appsOutline });
  }
}
