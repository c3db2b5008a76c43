import { Component, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import flameOutline from 'ionicons-svg/flame-outline.svg' with { loader: 'text' };
import { concat, switchMap } from 'rxjs';
import { calculateActiveTimeOverPeriod, calculateResolution, ChronoUnit } from '@shared/components/chart/resolution';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputOf } from '@shared/edge/outputs';
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { QueryHistoricTimeseriesDataRequest } from '@shared/jsonrpc/history';
import { followPeriod } from '@shared/open-site/follow-period';
import type { ValueToText } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import type { HistoryPeriod } from '@shared/type/period';
import type { Value } from '@shared/type/value';
import { maxDate } from '@shared/utils/date-utils';

const DAYS = { value: 1, unit: 'Days' } as const;

/** How long the unit ran. No counter tells it: it follows from the course of the relay. */
@Component({
  selector: 'ax-chp-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a
      axFlatWidget
      [title]="component()?.alias"
      [icon]="{ name: 'flame-outline', color: 'normal' }"
      [routerLink]="[componentId(), 'chpsocchart']"
    >
      <ax-flat-widget-line
        [name]="'Edge.History.activeDuration' | translate"
        [value]="activeSecondsOverPeriod()"
        [converter]="toDuration"
      />
    </a>
  `,
  host: { '[class.waiting]': 'activeSecondsOverPeriod() === undefined' },
})
export class ChpSocWidgetComponent extends AbstractFlatWidget {
  /** Undefined until the answer for the latest period is there. */
  protected readonly activeSecondsOverPeriod = signal<Value>(undefined);
  protected readonly toDuration: ValueToText = seconds => FORMAT_SECONDS_TO_DURATION(Language.numberLocale())(seconds);
  private readonly periods = followPeriod();

  constructor() {
    super();
    addIcons({ flameOutline });
  }

  protected override afterIsInitialized(): void {
    this.periods
      .pipe(switchMap(period => concat([undefined], this.queryActiveSeconds(period))))
      .subscribe(seconds => this.activeSecondsOverPeriod.set(seconds));
  }

  private async queryActiveSeconds({ from, to }: HistoryPeriod): Promise<number | null> {
    const output = outputOf(this.component());
    if (!output) {
      return null;
    }
    const scale = calculateResolution(this.service, from, to);
    // A day without any record costs only its own time, not that of a whole month.
    const resolution = ChronoUnit.isAtLeast(scale.resolution.unit, 'Days') ? DAYS : scale.resolution;
    const request = new QueryHistoricTimeseriesDataRequest(maxDate(from, this.edge.firstSetupProtocol)!, to, [output], resolution);
    const answer = await this.edge.sendRequest(this.service.websocket, request).catch(() => null);
    return answer?.result.timestamps?.length ? calculateActiveTimeOverPeriod(output.toString(), answer.result, resolution, to) : null;
  }
}
