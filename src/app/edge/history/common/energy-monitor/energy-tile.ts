import { Component, inject } from '@angular/core';
import downloadOutline from 'ionicons-svg/download-outline.svg' with { loader: 'text' };
import laptopOutline from 'ionicons-svg/laptop-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { QueryHistoricTimeseriesExportXlxsRequest } from '@shared/jsonrpc/history';
import { redact } from '@shared/connection/redact';
import { downloadXlsx } from '@shared/utils/download';
import { PlatFormService } from '../../../../platform.service';
import { EnergyChart } from './energy-chart';
import { getExportName } from './export-name';

/** The energy chart, and the period as a spreadsheet. */
@Component({
  selector: 'ax-energy-tile',
  imports: [CARD_COMPONENTS, EnergyChart, Icon],
  template: `
    <ax-flat-widget [title]="'Edge.Index.Energymonitor.title' | translate" [icon]="{ name: 'laptop-outline', color: 'normal' }">
      <button button type="button" class="icon-button" [attr.aria-label]="'Edge.History.export' | translate" (click)="exportToXlxs()">
        <ax-icon name="download-outline" aria-hidden="true" />
      </button>
      <ax-energy-chart />
    </ax-flat-widget>
  `,
})
export class EnergyTile extends AbstractFlatWidget {
  private readonly platform = inject(PlatFormService);

  constructor() {
    super();
    addIcons({ downloadOutline, laptopOutline });
  }

  protected async exportToXlxs(): Promise<void> {
    const { service, edge } = this;
    if (!this.platform.deviceHasFilePermissions()) {
      return;
    }
    const period = service.historyPeriod.value;
    try {
      const answer = await edge.sendRequest(service.websocket, new QueryHistoricTimeseriesExportXlxsRequest(period.from, period.to));
      downloadXlsx(answer, getExportName(edge.id, period));
    } catch (failure) {
      console.warn('The export has failed', redact(failure));
    }
  }
}
