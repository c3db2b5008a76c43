/*
 * Lists the providers a site knows, with the state of each connection, and leads the user through
 * connecting and disconnecting. Connecting is split by a full page change: the first half stores
 * the state in a cookie and leaves for the provider, the second half runs when the page is opened
 * anew with the answer in its query. That second half waits for the list of providers, since it
 * has to find the one the cookie names. Each provider carries its own signal, so its state can
 * change without a new list.
 */
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, type ParamMap, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import linkOutline from 'ionicons-svg/link-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { OAUTH_COOKIE, type OAuthRedirectState, readOAuthCookie, takeOAuthAnswer } from '@shared/guards/oauth-redirect';
import { type JsonrpcRequest } from '@shared/jsonrpc/base';
import { isPageShown, ownEdge } from '@shared/open-site/own-edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { recordsIn } from '@shared/utils/records';
import { Loading } from '../../loading';
import { SettingsPage } from '../../settings-page';
import { authorizationAddress } from './authorization-address';
import {
  ConnectRequest,
  DisconnectOAuthConnectionRequest,
  GetAllOAuthProviderRequest,
  GetOAuthConnectionStateRequest,
  InitiateConnectRequest,
  OAUTH_CORE_COMPONENT_ID,
} from './oauth-requests';

/**
 * 86400 seconds. A user who comes back from the provider later than that finds no state to compare
 * with.
 */
const COOKIE_SECONDS = 24 * 60 * 60;

/**
 * Null means that the state isn't known yet; `getConnectionState()` fills in nothing but that.
 */
function toProvider(identifier: string) {
  return { identifier, connectionState: signal<string | null>(null) };
}

type Provider = ReturnType<typeof toProvider>;

/** The outside services that a site can be connected to. The user agrees at the provider and comes back here with a code for the site. */
@Component({
  selector: 'ax-oauth',
  imports: [IonButton, Panel, SettingsPage, TranslatePipe],
  templateUrl: './oauth.html',
  styleUrl: './oauth.css',
})
export class OAuthIndexComponent {
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly router = inject(Router);
  /** What the provider has sent the user back with. The site takes it once. */
  private answer: ParamMap | null = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly edge = ownEdge();
  /**
   * Asked again after each wait, since the user may have gone to another page meanwhile.
   */
  private readonly isShown = isPageShown();
  private readonly href = `/device/${encodeURIComponent(this.edge.id)}/settings/app/oauth`;

  protected readonly metaInfos = new Loading(async () => {
    const { metaInfos } = await this.changes.worded(
      this.ask(new GetAllOAuthProviderRequest()),
      reason => `Failed to get OAuth provider: ${reason}`,
    );
    const providers = recordsIn<Provider>(metaInfos)
      .map(({ identifier }) => toProvider(identifier))
      .sort((a, b) => a.identifier.localeCompare(b.identifier));
    // Neither these nor the next call is awaited, so the list appears without waiting for the
    // states. They handle their failures themselves.
    providers.forEach(provider => void this.getConnectionState(provider));
    void this.completeConnect(providers);
    return providers;
  });

  constructor() {
    addIcons({ linkOutline });
  }

  protected readonly initiateConnect = oneAtATime(async ({ identifier }: Provider) => {
    try {
      const authorization = await this.ask(new InitiateConnectRequest({ identifier }));
      // Throws if the address is no web address. That happens before the cookie is written, and
      // the failure is told like one of the request.
      const address = authorizationAddress(authorization);
      if (this.isShown()) {
        // Has to precede `location.assign()`, which unloads the page and with it all that is held
        // in memory.
        writeCookie({ state: authorization.state, href: this.href, oauthprovider: identifier });
        location.assign(address);
      }
    } catch (failure) {
      this.tellFailure('Unable to initiate connect', failure);
    }
  });

  protected async disconnectOAuthConnection({ identifier, connectionState }: Provider): Promise<void> {
    // The state changes after the site has agreed. If it refuses, the old state stays on display.
    await this.ask(new DisconnectOAuthConnectionRequest({ identifier })).then(
      () => connectionState.set('NOT_CONNECTED'),
      failure => this.service.handleError(failure),
    );
  }

  /** What the user has done meanwhile is newer than the answer. */
  private async getConnectionState({ identifier, connectionState }: Provider): Promise<void> {
    // If connecting has set 'CONNECTED' while this was under way, a late 'NOT_CONNECTED' is
    // dropped, because `known` is no longer null.
    await this.ask(new GetOAuthConnectionStateRequest({ identifier })).then(
      answer => connectionState.update(known => known ?? answer.connectionState),
      failure => this.service.handleError(failure),
    );
  }

  /** The second half, when the provider has sent the user back. */
  private async completeConnect(providers: Provider[]): Promise<void> {
    const [state, code] = ['state', 'code'].map(name => this.answer?.get(name) ?? null);
    // Cleared before the first wait, so that loading the list again can't send the same code
    // twice. If the list fails to load, this isn't reached, and the answer is kept for the next
    // attempt.
    this.answer = null;
    if (state === null) {
      return;
    }
    takeOAuthAnswer();
    if (this.isShown()) {
      // Replaces the entry in the browser's history, so that neither a reload nor the way back
      // brings up the address with the used code.
      void this.router.navigateByUrl(this.href, { replaceUrl: true });
    }
    const cookie = readOAuthCookie();
    const provider = providers.find(({ identifier }) => identifier === cookie.oauthprovider);
    // Compared before the code is used: an answer that doesn't belong to the visit begun in this
    // browser never reaches the site.
    if (state !== cookie.state) {
      void this.service.toast('states do not match. try again', 'warning');
    } else if (code && !provider) {
      void this.service.toast(`Unable to find oauth provider with name '${cookie.oauthprovider}'`, 'warning');
    } else if (code && provider) {
      await this.ask(new ConnectRequest({ identifier: provider.identifier, code, state })).then(
        () => provider.connectionState.set('CONNECTED'),
        failure => this.tellFailure('Unable to connect', failure),
      );
    }
  }

  private ask<R>(request: JsonrpcRequest<object, R>): Promise<R> {
    return this.edge.askComponent(this.service.websocket, OAUTH_CORE_COMPONENT_ID, request);
  }

  private tellFailure(words: string, failure: unknown): void {
    this.changes.tellFailure(failure, reason => `${words}: ${reason}`);
  }
}

function writeCookie(content: OAuthRedirectState): void {
  // Over plain http a browser may refuse a cookie marked Secure, and the state would be lost.
  const secure = location.protocol === 'https:' ? '; Secure' : '';
  // The JSON is encoded because a semicolon in it would end the cookie's value early.
  document.cookie = `${OAUTH_COOKIE}=${encodeURIComponent(JSON.stringify(content))}; Max-Age=${COOKIE_SECONDS}; Path=/; SameSite=Lax${secure}`;
}
