/*
 * Gives the App Center's screens their shared context: the route's app, the page title, requests
 * to the app manager, messages on the outcome and the way back to the list. An effect set up in
 * the constructor ties title and navigation to whether the page is shown. Leaving is a matter of
 * state: `returnToList` sets a signal, and the effect does the navigating.
 */
import { inject, Injectable, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@environments/environment';
import { askAppManager } from '@shared/edge/ask-app-manager';
import type { StoredInstance } from '@shared/jsonrpc/app-manager';
import type { JsonrpcRequest } from '@shared/jsonrpc/base';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { type PageTitleKey, Service } from '@shared/service/service';

/** What the screens of the App Center have in common. Each of them provides its own. */
@Injectable()
export class AppCenter {
  readonly edge = ownEdge();
  readonly home = ['/device', this.edge.id, 'settings', 'app'];

  private readonly route = inject(ActivatedRoute).snapshot;
  /**
   * Comes from a snapshot, so it is fixed for the life of this object. On a route without this
   * parameter it is undefined at runtime, despite its type.
   */
  readonly appId: string = this.route.params['appId'];
  readonly appName: string | undefined = this.route.queryParams['name'];

  /** The page is about to go. */
  readonly isDone = signal(false);

  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly navigation = inject(NavController);

  constructor() {
    const listTitle = {
      languageKey: 'Edge.Config.App.NAME_WITH_EDGE_NAME',
      interpolateParams: { edgeShortName: environment.edgeShortName },
    };
    // With an app id and the name "X" the title is "X", with an id but no name it is the general
    // one, and without an id that of the list.
    const title: string | PageTitleKey = this.appId ? this.appName || environment.uiTitle : listTitle;
    const isShown = isPageShown();
    pageEffect(() => {
      // Reading `isShown` here makes the effect run again when the page returns to view, which
      // restores the title that another page may have set.
      if (isShown()) {
        this.service.pageTitle.set(title);
      }
      if (isShown() && this.isDone()) {
        // `untracked` keeps signals read during navigation from becoming triggers of this effect.
        untracked(() => void this.navigation.navigateBack(this.home, { replaceUrl: true }));
      }
    });
  }

  ask<R>(request: JsonrpcRequest<object, R>): Promise<R> {
    return askAppManager(this.edge, this.service.websocket, request);
  }

  /** Names what couldn't be had. */
  worded<T>(answer: Promise<T>, words: string): Promise<T> {
    return this.changes.worded(answer, error => `Error while receiving ${words}: ${error}`);
  }

  /** The site's warnings stand in the place of the text of success. */
  tellSuccess(key: string, { warnings }: Pick<StoredInstance, 'warnings'> = {}): void {
    // An empty list counts as no warnings. Two of them, "a" and "b", appear as "a;b".
    if (warnings?.length) {
      void this.service.toast(warnings.join(';'), 'warning', 5000);
    } else {
      void this.service.toast(this.service.translate.instant(key), 'success');
    }
  }

  tellFailure(key: string, failure: unknown): void {
    this.changes.tellFailedChange(failure, error => this.service.translate.instant(key, { error }));
  }

  /** Whoever has gone elsewhere meanwhile stays there. */
  returnToList(): void {
    this.isDone.set(true);
  }
}
