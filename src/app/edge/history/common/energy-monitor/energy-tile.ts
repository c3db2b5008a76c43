/*
 * Shows the energy chart in a tile whose button exports the displayed period. A click hands the
 * current period to the export, which checks the file permission, requests the spreadsheet from
 * the edge and passes the answer on for download under a name made of edge and period. The button
 * is disabled while an export of that same period is running.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import downloadOutline from 'ionicons-svg/download-outline.svg' with { loader: 'text' };
import laptopOutline from 'ionicons-svg/laptop-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { QueryHistoricTimeseriesExportXlxsRequest } from '@shared/jsonrpc/history';
import { redact } from '@shared/connection/redact';
import type { HistoryPeriod } from '@shared/type/period';
import { downloadXlsx } from '@shared/utils/download';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { PlatFormService } from '../../../../platform.service';
import { EnergyChart } from './energy-chart';
import { getExportName } from './export-name';

/** The energy chart, and the period as a spreadsheet. */
@Component({
  selector: 'ax-energy-tile',
  imports: [CARD_COMPONENTS, EnergyChart, Icon],
  template: `
    <ax-flat-widget [title]="'Edge.Index.Energymonitor.title' | translate" [icon]="{ name: 'laptop-outline', color: 'normal' }">
      <button
        button
        type="button"
        class="icon-button"
        [attr.aria-label]="'Edge.History.export' | translate"
        [disabled]="exportToXlxs.isRunning(period())"
        (click)="exportToXlxs(period())"
      >
        <ax-icon name="download-outline" aria-hidden="true" />
      </button>
      <ax-energy-chart />
    </ax-flat-widget>
  `,
})
export class EnergyTile extends AbstractFlatWidget {
  private readonly platform = inject(PlatFormService);

  /**
   * With requireSync the observable has to emit as soon as it is subscribed to, otherwise toSignal
   * throws. In return the signal has no undefined state that the template would need to handle.
   */
  protected readonly period = toSignal(this.service.historyPeriod, { requireSync: true });
  /** Each period once; another one can be had meanwhile. */
  protected readonly exportToXlxs = oneAtATime(async (period: HistoryPeriod) => {
    // Taken before the request is awaited, so the file is named after the edge that was asked.
    const { service, edge } = this;
    // Without the permission the export ends here, before anything is requested.
    if (!this.platform.deviceHasFilePermissions()) {
      return;
    }
    // Covers the download as well as the request. A failure is logged and goes no further, so the
    // export still finishes normally.
    try {
      const answer = await edge.sendRequest(service.websocket, new QueryHistoricTimeseriesExportXlxsRequest(period.from, period.to));
      downloadXlsx(answer, getExportName(edge.id, period));
    } catch (failure) {
      console.warn('The export has failed', redact(failure));
    }
  });

  /**
   * The icons are registered before the template is first rendered, which refers to them as
   * download-outline and laptop-outline.
   */
  constructor() {
    super();
    addIcons({ downloadOutline, laptopOutline });
  }
}
