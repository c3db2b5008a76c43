/*
 * Lets an owner restart the site after a confirmation and follows how it goes. The course of a
 * restart lives in a map outside the component, keyed by site, while the component only listens to
 * the entry of its own site. A new attempt stores its course first and then signals the beginning,
 * which makes the component switch over to it. As the course isn't tied to the component, it runs
 * on when the page is left.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import hammerOutline from 'ionicons-svg/hammer-outline.svg' with { loader: 'text' };
import { BehaviorSubject, EMPTY, from, startWith, Subject, switchMap } from 'rxjs';
import { environment } from '@environments/environment';
import { addIcons } from '@shared/components/icon/icon';
import { getSiteName } from '@shared/components/footer/display-values';
import { Panel } from '@shared/components/panel/panel';
import type { Edge } from '@shared/edge/edge';
import { GetEdgeRequest } from '@shared/jsonrpc/backend';
import { ExecuteSystemRestartRequest, GetSystemUpdateStateRequest, HOST } from '@shared/jsonrpc/host';
import { ownEdge } from '@shared/open-site/own-edge';
import { presentAlert } from '@shared/service/present-alert';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { courseOfRestart, SystemRestartState } from './restart';

/** The last one of each site. Whoever leaves the page and returns sees that the site is still at it. */
const restarts = new WeakMap<Edge, BehaviorSubject<SystemRestartState | null>>();

/** Restarts the site, and tells how that goes. */
@Component({
  selector: 'ax-maintenance',
  imports: [IonButton, Panel, TranslatePipe],
  templateUrl: './maintenance.html',
  styles: `
    p {
      padding: var(--ax-space-2) 0;
    }
    .good,
    .care {
      color: var(--state-text);
      font-weight: 700;
    }
    small {
      display: block;
      font: var(--ax-type-small);
      overflow-wrap: anywhere;
    }
    .busy {
      display: grid;
      grid-template-columns: auto 1fr;
      align-items: center;
      gap: var(--ax-space-4);
    }
  `,
  host: { '[hidden]': '!config()' },
})
export class MaintenanceComponent {
  private readonly service = inject(Service);
  private readonly alerts = inject(AlertController);
  private readonly edge = ownEdge();
  /**
   * Fires after a new course was stored, and makes systemRestartState look into the map again.
   */
  private readonly beginnings = new Subject<void>();

  /**
   * Gives the template access to the enum.
   */
  protected readonly State = SystemRestartState;
  protected readonly names = { system: environment.edgeShortName, edgeShortName: environment.edgeShortName, minutes: 10 };
  /**
   * Read once when the component is created; a role that changes later isn't noticed here.
   */
  protected readonly mayRestart = this.edge.roleIsAtLeast(Role.OWNER);
  /**
   * Undefined until the first valid configuration arrives, and until then the host element stays
   * hidden.
   */
  protected readonly config = toSignal(from(this.edge.getFirstValidConfig(this.service.websocket)));
  /** Of the last attempt; null in the moment in which the site may still refuse it. */
  protected readonly systemRestartState = toSignal(
    this.beginnings.pipe(
      startWith(undefined),
      switchMap(() => restarts.get(this.edge) ?? EMPTY),
    ),
    { initialValue: SystemRestartState.INITIAL },
  );
  /** Why the last attempt has failed. */
  protected readonly reason = signal('');
  /**
   * Null counts as well, so the first seconds of an attempt are already busy. INITIAL is 0, so a
   * test for a falsy state would mix up the two.
   */
  readonly isRestarting = computed(() => [null, SystemRestartState.RESTARTING].includes(this.systemRestartState()));

  constructor() {
    addIcons({ hammerOutline });
  }

  /**
   * Only the button of this alert leads to execRestart; dismissing it sends nothing.
   */
  protected confirmationAlert(): Promise<void> {
    const { translate } = this.service;
    return presentAlert(this.alerts, translate, {
      header: getSiteName(this.edge),
      subHeader: translate.instant('SETTINGS.SYSTEM_UPDATE.RESTART_CONFIRMATION', this.names),
      message: translate.instant('SETTINGS.SYSTEM_UPDATE.RESTART_WARNING', this.names),
      buttons: [{ text: translate.instant('General.RESTART'), handler: () => this.execRestart() }],
    });
  }

  private execRestart(): void {
    const { edge, service } = this;
    // Sent before the course begins, because the course reads answers to its later questions as a
    // sign that the site has received this request too.
    const request = edge.askComponent(service.websocket, HOST, new ExecuteSystemRestartRequest({ type: 'HARD' }));
    // Only keeps the text of the failure. What the failure means for the state is decided by
    // courseOfRestart, which gets the same promise.
    request.catch(failure => this.reason.set(reasonOf(failure, service)));
    // A Backend would answer the quick question by itself.
    const ask = () =>
      environment.backend === 'Ardenix Edge'
        ? service.websocket.sendRequest(new GetEdgeRequest({ edgeId: edge.id }))
        : edge.askComponent<unknown>(service.websocket, HOST, new GetSystemUpdateStateRequest());
    // Starts with null, as the site may still refuse. A BehaviorSubject hands its latest state to
    // a page that is opened during the restart; once the course has completed, it gives no state
    // to newcomers, and they see INITIAL.
    const course = new BehaviorSubject<SystemRestartState | null>(null);
    restarts.set(edge, course);
    courseOfRestart(request, { ask, sentConfigs: edge.sentConfigs }).subscribe(course);
    // Must come after the map was set: switchMap reads the entry at this moment and would
    // otherwise stay with the previous course.
    this.beginnings.next();
  }
}
