/*
 * Shows one app with the actions open to it and, if there is one, the web page that describes it.
 * The app and the web page load independently, so the one can fail without the other. On the way
 * from the list the app's record comes along with the navigation and spares the first request;
 * later loads ask the site. The installation state is shared with the install page through
 * Installations.
 */
import { Component, inject } from '@angular/core';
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
import { Waiting } from '../waiting';
import { AppCenter } from './app-center';
import { isInstallable, isInstalled, isUnavailable } from './app-lists';
import { AppPicture } from './app-picture';
import { AppReasons } from './app-reasons';
import { ownInstallation } from './own-installation';

/** One app: what can be done with it, and the page that tells about it. */
@Component({
  selector: 'ax-single-app',
  imports: [AppPicture, AppReasons, IonButton, Panel, SettingsPage, TranslatePipe, Waiting],
  providers: [AppCenter],
  templateUrl: './single-app.html',
  styleUrl: './single-app.css',
})
export class SingleAppComponent {
  protected readonly center = inject(AppCenter);
  private readonly changes = inject(ChangeReporter);
  private readonly router = inject(Router);
  private readonly sanitizer = inject(DomSanitizer);

  /**
   * A template reaches only members of its class, so the three functions are repeated here as
   * fields.
   */
  protected readonly isInstalled = isInstalled;
  protected readonly isInstallable = isInstallable;
  protected readonly isUnavailable = isUnavailable;
  /**
   * Needs `center` from above and the injection context of a field initializer. The call itself
   * resumes an installation that was cut off.
   */
  protected readonly installation = ownInstallation(this.center);

  /**
   * Read during construction, because the router forgets the current navigation once it has ended.
   * It stands above `app`, whose loader uses it up.
   */
  private handedApp = this.takeHandedApp();
  protected readonly app = new Loading(() => this.loadApp(), { isRenewed: true });
  /** The page is whole without the frame. */
  protected readonly websiteUrl = new Loading(() => this.loadWebsite());
  /** It is asked again with each beat. */
  private isRefusalTold = false;

  protected open(screen: 'install' | 'update', name: string | undefined): void {
    void this.router.navigate([...this.center.home, screen, this.center.appId], { queryParams: { name } });
  }

  /** The list hands its record over. The browser keeps it for a reload and for the way back, when it is out of date. */
  private takeHandedApp(): App | undefined {
    const navigation = this.router.currentNavigation();
    // The way back has the trigger 'popstate', and after a reload there is no previous navigation.
    // In both cases this gives undefined, and `loadApp()` asks the site.
    return navigation?.trigger === 'imperative' && navigation.previousNavigation ? navigation.extras.state?.['app'] : undefined;
  }

  private async loadApp(): Promise<App> {
    const { appId } = this.center;
    const { handedApp } = this;
    // Good for one load. If it stayed, each renewal would return the same old record.
    this.handedApp = undefined;
    return handedApp ?? (await this.center.worded(this.center.ask(new GetApp.Request({ appId })), `App[${appId}]`)).app;
  }

  private async loadWebsite(): Promise<SafeResourceUrl | null> {
    const { appId } = this.center;
    try {
      const answer = this.center.ask(new GetAppDescriptor.Request({ appId }));
      const descriptor = await this.center.worded(answer, `AppDescriptor for App[${appId}]`);
      // A descriptor without a website gives null, which is a result and not a failure.
      return GetAppDescriptor.postprocess(descriptor, this.sanitizer).sanitizedWebsiteUrl ?? null;
    } catch (failure) {
      // A request that got no answer isn't told here and leaves the flag alone, so a later refusal
      // is still told, once.
      if (!isUnanswered(failure) && !this.isRefusalTold) {
        this.isRefusalTold = true;
        this.changes.tellFailure(failure, reason => reason);
      }
      // Passed on, so that Loading learns of the failure even when nothing was told.
      throw failure;
    }
  }
}
