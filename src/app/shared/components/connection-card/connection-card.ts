/*
 * Shows at most one card: a word about the connection comes first, and a missing part of the
 * client is told only while content is null. While the websocket's status is 'connecting', an
 * effect runs a timer that sets isTakingLong, and content then picks the entry of CONTENT for that
 * status. A failed connection is shown without this wait.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import closeCircleOutline from 'ionicons-svg/close-circle-outline.svg' with { loader: 'text' };
import wifiOutline from 'ionicons-svg/wifi-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { MissingCode } from '@shared/service/missing-code';
import { Websocket } from '@shared/connection/websocket';
import { addIcons, Icon } from '@shared/components/icon/icon';

/**
 * The keys must equal websocket statuses, since content looks an entry up by the status itself.
 * Only an entry with isFinal gets the button that reloads the page.
 */
const CONTENT = {
  connecting: { icon: 'wifi-outline', look: 'care', text: 'Index.connectionInProgress', address: '', isFinal: false },
  failed: { icon: 'close-circle-outline', look: 'stop', text: 'Index.connectionFailed', address: environment.url, isFinal: true },
};

// A start, or a connection that comes back at once, isn't worth a word.
const PATIENCE_MS = 1500;

/** Tells above every screen that the peer can't be reached, or that a part of the client can't be loaded. */
@Component({
  selector: 'ax-connection-card',
  imports: [Icon, TranslatePipe],
  template: `
    @if (content(); as content) {
      <div class="card" role="status">
        <span class="badge {{ content.look }}"><ax-icon [name]="content.icon" aria-hidden="true" /></span>
        <p>
          {{ content.text | translate: { value: 'Ardenix' } }}
          <small>{{ content.address }}</small>
          @if (content.isFinal) {
            <button type="button" class="link" (click)="reload()">{{ 'General.RELOAD_PAGE' | translate }}</button>
          }
        </p>
      </div>
    } @else if (missingCode.isTold()) {
      <div class="card" role="alert">
        <span class="badge stop"><ax-icon name="close-circle-outline" aria-hidden="true" /></span>
        <p>
          {{ 'General.CODE_MISSING' | translate }}
          <button type="button" class="link" (click)="reload()">{{ 'General.RELOAD_PAGE' | translate }}</button>
        </p>
      </div>
    }
  `,
  styleUrl: './connection-card.css',
})
export class ConnectionCard {
  protected readonly missingCode = inject(MissingCode);
  private readonly websocket = inject(Websocket);
  private readonly isTakingLong = signal(false);

  protected readonly content = computed(() => {
    const { status } = this.websocket;
    return status === 'failed' || (status === 'connecting' && this.isTakingLong()) ? CONTENT[status] : null;
  });

  /**
   * True exactly when one of the template's two branches draws a card, so a change to their
   * conditions belongs here too.
   */
  readonly isShown = computed(() => this.content() !== null || this.missingCode.isTold());

  constructor() {
    addIcons({ closeCircleOutline, wifiOutline });
    effect(onCleanup => {
      if (this.websocket.status === 'connecting') {
        const timer = setTimeout(() => this.isTakingLong.set(true), PATIENCE_MS);
        // Runs before the effect's next run and when the card is destroyed. A connection made
        // after 800 ms thus never shows the card, and a later attempt gets the full 1500 ms again.
        onCleanup(() => {
          clearTimeout(timer);
          this.isTakingLong.set(false);
        });
      }
    });
  }

  protected reload(): void {
    location.reload();
  }
}
