/*
 * Sends the typed key to the backend and, if that accepts it, hands the site on to the rest of the
 * installation. The key lives in a signal and in the draft, so that it is there again when the
 * step is. Next starts the claim, which stores the site and the number of its box, emits the site
 * and then asks for the next view. A refusal, a missing answer or a site that is offline leaves
 * the installer on this step.
 */
import { Component, computed, DestroyRef, inject, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import keyOutline from 'ionicons-svg/key-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons } from '@shared/components/icon/icon';
import type { Edge } from '@shared/edge/edge';
import { AddEdgeToUserRequest } from '@shared/jsonrpc/commissioning';
import { isUnanswered } from '@shared/jsonrpc/base';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service, type ToastLevel } from '@shared/service/service';
import { inTime } from '@shared/connection/in-time';
import { Websocket } from '@shared/connection/websocket';
import { store } from '../../store';
import { picture } from '../../tables';
import { InstallationViewComponent } from '../installation-view';
import { Step } from '../step';
import { SetupKeyComponent } from './setup-key-input';

/** Claims the new site for the installer's account, by the key that comes with the system. */
@Component({
  selector: 'pre-installation',
  imports: [InstallationViewComponent, SetupKeyComponent, TranslatePipe],
  template: `
    <installation-view
      iconName="key-outline"
      [header]="'INSTALLATION.PRE_INSTALLATION.TITLE' | translate"
      [isFirstView]="true"
      [isWaiting]="isWaiting()"
      [isNextDisabled]="!setupKey()"
      (nextClicked)="onNextClicked()"
    >
      <img alt="" [src]="image" />
      <ax-setup-key-input placeholder="XXXX-XXXX-XXXX-XXXX" [value]="formerKey()" (submitEvent)="keepKey($event)" />
      @if (!validKey()) {
        <p class="hint care" role="alert">
          <b>{{ 'INSTALLATION.PRE_INSTALLATION.NOTE' | translate }}</b>
          {{ 'INSTALLATION.PRE_INSTALLATION.WRONG_KEY_NOTE' | translate }}
        </p>
      }
    </installation-view>
  `,
})
export class PreInstallationComponent extends Step {
  readonly edgeChange = output<Edge>();

  private readonly service = inject(Service);
  private readonly websocket = inject(Websocket);
  private readonly translate = inject(TranslateService);
  private readonly changes = inject(ChangeReporter);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly image = picture(environment.theme === 'Lumbrel' ? 'type-plate' : 'key-card');
  /**
   * What the draft holds from before fills the field at first; without it the field is empty.
   */
  protected readonly formerKey = computed(() => this.draft().setupKey ?? '');
  /**
   * Starts with the former key, so Next is free at once on coming back. Any text frees Next;
   * whether it is the right key shows only in the answer.
   */
  protected readonly setupKey = linkedSignal(this.formerKey);
  /**
   * True until a key has been refused, so that no hint shows before the first try.
   */
  protected readonly validKey = signal(true);
  /**
   * While it is true, the frame blocks Next as well as Enter, and so no second claim starts beside
   * the first.
   */
  protected readonly isWaiting = signal(false);

  constructor() {
    super();
    addIcons({ keyOutline });
  }

  /**
   * Called with each change of the field, not only with a complete key. The signal feeds the
   * button and the request, the draft feeds formerKey.
   */
  protected keepKey(key: string): void {
    this.setupKey.set(key);
    this.draft().setupKey = key;
  }

  protected async onNextClicked(): Promise<void> {
    this.isWaiting.set(true);
    try {
      await this.claim();
    } catch (failure) {
      this.changes.tellFailure(failure, () => this.translate.instant('INSTALLATION.PRE_INSTALLATION.AUTHENTICATION_FAILED'));
      // A failure without an answer says nothing about the key, so the hint about a wrong key
      // shows only after a real refusal.
      this.validKey.set(isUnanswered(failure));
    } finally {
      // Runs after the early returns of claim, too, so the installer can try again when the site
      // was offline.
      this.isWaiting.set(false);
    }
  }

  private async claim(): Promise<void> {
    const request = new AddEdgeToUserRequest({ setupPassword: this.setupKey() });
    const { edge: record, serialNumber } = (await inTime(this.websocket.sendRequest(request))).result;
    // The backend has accepted the key. A hint left from an earlier try goes, even if the site
    // turns out to be offline.
    this.validKey.set(true);
    // The step may have left the screen during the wait. Angular throws when a destroyed output
    // emits, and the store must not change for a site that nobody is setting up here any more.
    if (this.destroyRef.destroyed) {
      return;
    }
    // Nothing is stored or emitted for a site that is offline, as the following steps need it to
    // answer.
    if (!record.online) {
      this.tell('EDGE_OFFLINE', 'danger', { edgeShortName: environment.edgeShortName });
      return;
    }
    const [edge] = this.service.keepEdges([{ ...record, role: 'installer', isOnline: true, lastmessage: '', sumState: 'OK' }]);
    // Three cases: a number that came along is stored; without one, the stored number stays if the
    // site is the same as before, and goes if it is another.
    if (serialNumber) {
      store.write('emsBoxSerialNumber', serialNumber);
    } else if (store.readRecord<{ id: string }>('edge')?.id !== edge.id) {
      // It would be offered as the number of this system's box.
      store.remove('emsBoxSerialNumber');
    }
    // Must come after the comparison above, which reads the former site from this very entry.
    store.write('edge', JSON.stringify(record));
    this.tell('INSTALLATION_SUCCESS', 'success', { edgeId: edge.id });
    // The site goes out before the call for the next view, so the parent knows it by the time it
    // moves on.
    this.edgeChange.emit(edge);
    this.nextViewEvent.emit();
  }

  private tell(name: string, level: ToastLevel, params?: Record<string, string>): void {
    void this.service.toast(this.translate.instant(`INSTALLATION.PRE_INSTALLATION.${name}`, params), level);
  }
}
