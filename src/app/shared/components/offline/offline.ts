/*
 * Gathers what the page of an unconnected site shows: the steps to try, the names and contacts for
 * its texts, and the time since the last message. Steps and time are computed from the `edge`
 * input and follow it when another is passed, while `names` is filled once, when the component is
 * created.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import cloudOfflineOutline from 'ionicons-svg/cloud-offline-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { inDocsLanguage } from '@shared/components/modal/help-button';
import type { Edge } from '@shared/edge/edge';
import { getTimeSinceEdgeIsOffline } from './offline-time';
import { getSteps } from './steps';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Stands in for the cards of a site that isn't connected, and tells what can be done about it there. */
@Component({
  selector: 'ax-offline',
  imports: [Icon, MarkedText, TranslatePipe],
  templateUrl: './offline.html',
  styleUrl: './offline.css',
})
export class OfflineComponent {
  readonly edge = input.required<Edge>();

  protected readonly faqUrl = settings.faqUrl;
  /**
   * `inject` works here because field initializers run in the injection context; in a method
   * called later it would throw.
   */
  protected readonly names = {
    edgeShortName: environment.edgeShortName,
    edgeLongName: environment.edgeLongName,
    docsUrl: inDocsLanguage(environment.docsUrlPrefix, inject(Service)),
    serviceEmail: settings.serviceEmail,
    servicePhone: settings.servicePhone,
  };
  /**
   * The last argument is true as soon as either a mail address or a phone number is configured.
   */
  protected readonly steps = computed(() =>
    getSteps(this.edge().producttype, this.edge().role, !!(settings.serviceEmail || settings.servicePhone)),
  );
  /**
   * Below the installer role this is null. It may use `translate`, declared further down, because
   * a computed runs only when first read, after all fields are set.
   */
  protected readonly timeSinceOffline = computed(() =>
    this.edge().roleIsAtLeast(Role.INSTALLER) ? getTimeSinceEdgeIsOffline(this.edge().lastmessage, this.translate) : null,
  );
  private readonly translate = inject(TranslateService);

  constructor() {
    addIcons({ chevronDownOutline, cloudOfflineOutline });
  }
}
