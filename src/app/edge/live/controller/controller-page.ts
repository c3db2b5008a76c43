/*
 * Resolves one controller from the edge's configuration and frames the form for its mode, either
 * as a page of its own or as a bare popup. The abstract class accepts a component only if its
 * factory matches, and offers a control for it only then. The frame component takes the result
 * through its inputs and, as a page, chooses between the offline notice, the card, the not-found
 * text and the spinner, in that order. As a popup it shows the card or nothing.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, Directive, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { AbstractModal, ModalComponent } from '@shared/components/modal/modal-components';
import type { ControlRules, SettingsForm } from '@shared/components/modal/settings-form';
import { OfflineComponent } from '@shared/components/offline/offline';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { Service } from '@shared/service/service';

/** A controller that the live screen has no card for has a page below it, on which its mode is set. */
@Directive()
export abstract class AbstractControllerPage extends AbstractModal {
  /** A card opens the page as its popup, and gives it the component. */
  readonly isPopup = input(false);

  /**
   * The one kind of component that a subclass edits. It is compared strictly with the configured
   * factory id, so a differing spelling leaves the component undefined and the form without
   * controls.
   */
  protected abstract readonly factoryId: string;
  /**
   * Read once while the page is created, because inject() works only then; a later change of the
   * address doesn't reach this field.
   */
  private readonly componentId: string = inject(ActivatedRoute).snapshot.params['componentId'];

  protected override async updateComponent(config: EdgeConfig): Promise<void> {
    // An id that was handed in goes before the one in the address; the address counts only when
    // ownId() gives null or undefined.
    const component = config.getComponent(this.ownId() ?? this.componentId);
    // Whatever the address names: this page's modes are not to be written to another kind of component.
    this.component.set(component?.factoryId === this.factoryId ? component : undefined);
  }

  /**
   * Relies on updateComponent having run: until a component has passed its check there is no
   * control, and so no mode to set.
   */
  protected override getControlRules(): ControlRules {
    return this.component() ? { mode: {} } : {};
  }
}

/** The frame of a popup as the one card of a page, or by itself. */
@Component({
  selector: 'ax-controller-page',
  imports: [IonContent, ModalComponent, NgTemplateOutlet, OfflineComponent, TranslatePipe],
  providers: [ModalController],
  template: `
    <ng-template #frame>
      @if (component(); as component) {
        <ax-modal color="warning" [component]="component" [settings]="settings()" [dismiss]="isPopup() ? undefined : backToLive">
          <ng-content />
        </ax-modal>
      }
    </ng-template>
    @if (isPopup()) {
      <ng-container [ngTemplateOutlet]="frame" />
    } @else {
      <ion-content>
        <div class="page">
          @if (offlineEdge(); as edge) {
            <ax-offline [edge]="edge" />
          } @else if (component()) {
            <ng-container [ngTemplateOutlet]="frame" />
          } @else if (isLoaded()) {
            <p class="state" role="status">{{ 'General.NOTHING_FOUND' | translate }}</p>
          } @else {
            <div class="spinner" role="progressbar" [attr.aria-label]="'LOADING_SCREEN.LOADING' | translate"></div>
          }
        </div>
      </ion-content>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .spinner {
      margin: 25vh auto 0;
    }
    .page {
      padding-bottom: var(--ax-space-2);
    }
    .page ax-modal {
      width: min(720px, 100%);
      margin-inline: auto;
      overflow: clip;
      border-radius: var(--ax-radius-card);
      background: var(--ion-background-color);
      box-shadow:
        0 0 0 1px var(--ax-edge),
        var(--ax-shadow-card);
    }
    /* The page scrolls, not its one card. The button stays in sight, above the strip that is kept free for it. */
    .page ::ng-deep .popup-body {
      overflow: visible;
      mask: none;
    }
    .page ::ng-deep .popup-apply {
      position: sticky;
      margin-top: calc(-76px - var(--ion-safe-area-bottom));
      pointer-events: none;
    }
    .page ::ng-deep .popup-apply > * {
      pointer-events: auto;
    }
  `,
})
export class ControllerPageComponent {
  /**
   * Undefined stands both for "not loaded yet" and for "not found"; the template needs isLoaded to
   * tell them apart.
   */
  readonly component = input.required<EdgeComponent | undefined>();
  /** From then on, a missing component is one that the site doesn't have. */
  readonly isLoaded = input.required<boolean>();
  /**
   * Handed to the modal as it is, null included: the card appears with the component and doesn't
   * wait for the form.
   */
  readonly settings = input.required<SettingsForm | null>();
  /**
   * As a popup the modal gets no dismiss function from here, and the offline, not-found and
   * loading states are left out.
   */
  readonly isPopup = input.required<boolean>();

  private readonly edgeId: string = inject(ActivatedRoute).snapshot.params['edgeId'];
  private readonly navigation = inject(NavController);
  private readonly currentEdge = inject(Service).currentEdge;

  /**
   * Compared with false, so that an edge that isn't there yet leads to the spinner and not to the
   * offline notice. The template asks this first: an offline edge hides the card even if its
   * component is known.
   */
  protected readonly offlineEdge = computed(() => (this.currentEdge()?.isOnline === false ? this.currentEdge() : null));
  /**
   * An arrow function, because the template passes it on as a value and it must keep its `this`.
   * With the edge id "edge0" it leads back to /device/edge0/live.
   */
  protected readonly backToLive = () => this.navigation.navigateBack(['/device', this.edgeId, 'live']);
}
