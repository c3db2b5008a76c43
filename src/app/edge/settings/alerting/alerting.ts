/*
 * Lists the alerting settings of the current user and of others, lets them be edited, and sends
 * the changed ones to the Backend in one request. `getRows` turns the answer into rows, `change`
 * replaces a row by an edited copy, and `setUsersAlertingConfig` sends the copies marked as
 * changed, then loads again. Rows are never altered in place: the saving relies on object identity
 * to tell what was sent from what was edited since.
 */
import { afterRenderEffect, Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import settingsOutline from 'ionicons-svg/settings-outline.svg' with { loader: 'text' };
import warningOutline from 'ionicons-svg/warning-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { HelpButtonComponent } from '@shared/components/modal/help-button';
import { Panel } from '@shared/components/panel/panel';
import { type AlertingSetting, GetUserAlertingConfigsRequest, SetUserAlertingConfigsRequest } from '@shared/jsonrpc/backend';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { UserService } from '@shared/service/user.service';
import { sortedAlphabetically } from '@shared/utils/array-utils';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { recordsIn } from '@shared/utils/records';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { type AlertingRow, delayOptions, getLabelToDelay, toRow, toSetting } from './delays';

/** Who is told that the site has gone offline, and after how long. The Backend keeps it, so the site need not be there. */
@Component({
  selector: 'ax-alerting',
  imports: [
    HelpButtonComponent,
    IonButton,
    IonCheckbox,
    IonRadio,
    IonRadioGroup,
    IonSelect,
    IonSelectOption,
    Panel,
    SettingsPage,
    TranslatePipe,
    Waiting,
  ],
  templateUrl: './alerting.html',
  styleUrl: './alerting.css',
})
export class AlertingComponent {
  private readonly edgeId = ownEdge().id;
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);

  protected readonly user = inject(UserService).currentUser;
  protected readonly loaded = new Loading(() => this.getRows(), { isRenewed: true, failed: 'Edge.Config.ALERTING.TOAST.ERROR' });
  /** The user's own comes first. What isn't saved yet stays when they are read anew. */
  protected readonly rows = linkedSignal<AlertingRow[] | undefined, AlertingRow[]>({
    source: this.loaded.value,
    // A changed row is taken over as the same object, with its old `stored`. If b's delay was set
    // from 15 to 60 and a reload brings 15 again, the row still says 60. A user missing from the
    // new answer drops out, even with a change unsaved. Before the first answer the list is empty.
    computation: (loaded = [], former) =>
      loaded.map(row => former?.value.find(({ isChanged, stored }) => isChanged && stored.userLogin === row.stored.userLogin) ?? row),
  });
  protected readonly isDirty = computed(() => this.rows().some(({ isChanged }) => isChanged));
  protected readonly delayOptions = delayOptions;

  constructor() {
    addIcons({ personOutline, settingsOutline, warningOutline });
    // The button to save comes with the first change. It must not cover what was changed.
    afterRenderEffect(() => this.isDirty() && document.activeElement?.scrollIntoView({ block: 'nearest' }));
  }

  protected labelOf(delay: number): string {
    return getLabelToDelay(delay, this.service.translate);
  }

  protected change(row: AlertingRow, change: Partial<AlertingRow>): void {
    // The copies of a row share their `stored` object, so it identifies the row through several
    // edits. `isChanged` stays true even when the old value is chosen again.
    this.rows.update(rows => rows.map(other => (other.stored === row.stored ? { ...other, ...change, isChanged: true } : other)));
  }

  protected readonly setUsersAlertingConfig = oneAtATime(async () => {
    // Holds on to the very row objects that are sent, for the comparison after the answer.
    const sent = this.rows().filter(({ isChanged }) => isChanged);
    // A row that is switched off goes out with delay 0, whatever delay it still holds.
    const request = new SetUserAlertingConfigsRequest({ edgeId: this.edgeId, userSettings: sent.map(toSetting) });
    if (
      await this.changes.report(this.service.websocket.sendRequest(request), {
        // Puts the reason on a line of its own below the translated headline. After a failure the
        // rows keep `isChanged`, so the next save sends them again.
        failed: reason => `[ ${this.service.translate.instant('General.changeFailed')} ]\n${reason}`,
      })
    ) {
      // A row that was changed meanwhile is another object, and still to be saved.
      this.rows.update(rows => rows.map(row => (sent.includes(row) ? { ...row, isChanged: false } : row)));
      // Has to follow the clearing of `isChanged`: a row still marked would be kept in place of
      // the one read anew. Say 15 became 60 and was sent, and 1440 was chosen during the wait:
      // that row is a new object, stays marked and survives this reload.
      void this.loaded.reload();
    }
  });

  private async getRows(): Promise<AlertingRow[]> {
    const { result } = await this.service.websocket.sendRequest(new GetUserAlertingConfigsRequest({ edgeId: this.edgeId }));
    const { currentUserSettings, otherUsersSettings } = result;
    const others = sortedAlphabetically(recordsIn<AlertingSetting>(otherUsersSettings), ({ userLogin }) => userLogin);
    // The user's own setting is put in front after the sorting, so its login has no say in its
    // place.
    return [currentUserSettings, ...others].map(toRow);
  }
}
