import { inject, Injectable, Injector } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { environment } from '@environments/environment';
import type { JsonrpcRequest, JsonrpcResponseSuccess } from '@shared/jsonrpc/base';
import { RouteService } from '@shared/service/route.service';
import { Service, type ToastLevel } from '@shared/service/service';
import type { Websocket } from '@shared/connection/websocket';
import { containsStrings } from '@shared/utils/array-utils';
import { decodeBase64, saveFile } from '@shared/utils/download';

const REFRESH_DELAY_MS = 1000;

/** Pages with half-done entries, or without anything that could be out of date. */
const FORBIDDEN_ROUTES_TO_RELOAD = ['login', 'installation', 'index'];

/** What depends on where the client runs: in a browser, or inside the phone app. */
@Injectable({ providedIn: 'root' })
export class PlatFormService {
  /** Whether the phone app is in the foreground, as it last said. */
  static readonly isActive = new BehaviorSubject<boolean | null>(null);

  private readonly service = inject(Service);
  private readonly routeService = inject(RouteService);
  private readonly injector = inject(Injector);

  /** "web" in a browser, otherwise the system of the phone that the app runs on. */
  static get platform(): string {
    return globalThis.phoneBridge?.platform ?? 'web';
  }

  static get deviceInfo(): { os: string } {
    const { userAgent, maxTouchPoints } = navigator;
    // A tablet of this system calls itself a desktop computer, but no desktop computer of that kind can be touched.
    const isApple = /iPhone|iPad|iPod/.test(userAgent) || (userAgent.includes('Macintosh') && maxTouchPoints > 1);
    return { os: isApple ? 'iOS' : userAgent.includes('Android') ? 'Android' : 'unknown' };
  }

  /** A phone, no tablet. */
  static get isMobile(): boolean {
    return /iPhone|iPod|Android.*Mobile/.test(navigator.userAgent);
  }

  /** Answers the gesture of pulling a page down. */
  static handleRefresh(): void {
    setTimeout(() => location.reload(), REFRESH_DELAY_MS);
  }

  /** None on what is no phone, or when the deployment has no app. */
  static getAppStoreLink(): string | null {
    const { IOS, ANDROID } = environment.links.APP;
    return (PlatFormService.isMobile && { iOS: IOS, Android: ANDROID }[PlatFormService.deviceInfo.os]) || null;
  }

  /** What the phone app shows when it comes back to the foreground may be hours old. */
  listen(): void {
    const bridge = globalThis.phoneBridge;
    if (bridge) {
      const update = async () => this.updateState(await bridge.isActive());
      bridge.onStateChange(() => void update());
      void update();
    }
  }

  /** The phone app can't save files. */
  deviceHasFilePermissions(): boolean {
    if (PlatFormService.platform === 'web') {
      return true;
    }
    void this.toast(this.service.translate.instant('APP.FUNCTIONALITY_TEMPORARILY_NOT_AVAILABLE'), 'warning');
    return false;
  }

  /** Asks for something to be saved as a file. Null where that isn't possible. */
  async sendRequest<R>(request: JsonrpcRequest<object, R>, websocket: Websocket): Promise<JsonrpcResponseSuccess<R> | null> {
    return this.deviceHasFilePermissions() ? websocket.sendRequest(request) : null;
  }

  convertBase64ToBlob(response: { readonly result?: { readonly payload?: string } } | null): Blob | null {
    const payload = response?.result?.payload;
    return payload ? decodeBase64(payload, 'application/pdf') : null;
  }

  downloadAsPdf(data: Blob, fileName: string): void {
    if (this.deviceHasFilePermissions()) {
      saveFile(data, fileName);
    }
  }

  toast(message: string, level: ToastLevel, duration?: number): Promise<void> {
    return this.service.toast(message, level, duration);
  }

  /** Asks whether to go on. */
  async presentAlert(header: string, message: string, successCallback: () => void): Promise<void> {
    const { translate } = this.service;
    const { AlertController } = await import('@ionic/angular/alert-controller');
    const alert = await this.injector.get(AlertController).create({
      header,
      message,
      buttons: [
        { text: translate.instant('INSTALLATION.BACK'), role: 'cancel' },
        { text: translate.instant('INSTALLATION.FORWARD'), handler: () => successCallback() },
      ],
      cssClass: 'alertController',
    });
    await alert.present();
  }

  private updateState(isActive: boolean): void {
    const wasActive = PlatFormService.isActive.value;
    PlatFormService.isActive.next(isActive);
    const segments = this.routeService.getCurrentUrl()?.split('/') ?? [];
    if (isActive && wasActive === false && !containsStrings(segments, FORBIDDEN_ROUTES_TO_RELOAD)) {
      location.reload();
    }
  }
}
