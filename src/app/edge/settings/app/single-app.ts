import { Component, inject, signal } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { Panel } from '@shared/components/panel/panel';
import { type App, GetAppDescriptor, GetApp } from '@shared/jsonrpc/app-manager';
import { isUnanswered } from '@shared/jsonrpc/base';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { AppCenter } from './app-center';
import { isInstallable, isInstalled, isUnavailable } from './app-lists';
import { AppPicture } from './app-picture';
import { AppReasons } from './app-reasons';

/** One app: what can be done with it, and the page that tells about it. */
@Component({
  selector: 'ax-single-app',
  imports: [AppPicture, AppReasons, IonButton, Panel, SettingsPage, TranslatePipe],
  providers: [AppCenter],
  templateUrl: './single-app.html',
  styleUrl: './single-app.css',
})
export class SingleAppComponent {
  protected readonly center = inject(AppCenter);
  private readonly changes = inject(ChangeReporter);
  private readonly router = inject(Router);
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly isInstalled = isInstalled;
  protected readonly isInstallable = isInstallable;
  protected readonly isUnavailable = isUnavailable;
  protected readonly sanitizedWebsiteUrl = signal<SafeResourceUrl | null>(null);

  private readonly handedApp = this.takeHandedApp();
  protected readonly app = new Loading(async () => {
    const { appId } = this.center;
    // The page is whole without the frame.
    this.loadWebsite().catch(failure => isUnanswered(failure) || this.changes.tellFailure(failure, reason => reason));
    return this.handedApp ?? (await this.center.worded(this.center.ask(new GetApp.Request({ appId })), `App[${appId}]`)).app;
  });

  protected open(screen: 'install' | 'update', name: string | undefined): void {
    void this.router.navigate([...this.center.home, screen, this.center.appId], { queryParams: { name } });
  }

  /** The list hands its record over. The browser keeps it for a reload and for the way back, when it is out of date. */
  private takeHandedApp(): App | undefined {
    const navigation = this.router.currentNavigation();
    return navigation?.trigger === 'imperative' && navigation.previousNavigation ? navigation.extras.state?.['app'] : undefined;
  }

  private async loadWebsite(): Promise<void> {
    const { appId } = this.center;
    const descriptor = await this.center.worded(
      this.center.ask(new GetAppDescriptor.Request({ appId })),
      `AppDescriptor for App[${appId}]`,
    );
    this.sanitizedWebsiteUrl.set(GetAppDescriptor.postprocess(descriptor, this.sanitizer).sanitizedWebsiteUrl ?? null);
  }
}
