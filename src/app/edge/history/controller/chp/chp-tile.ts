/*
 * Shows how long a unit ran in a period, on a card that links to its chart. PeriodQuestion calls
 * queryActiveSeconds, which asks the edge for the course of the relay and has it added up to
 * seconds. The template formats the answer as a duration and marks the host as waiting meanwhile.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import flameOutline from 'ionicons-svg/flame-outline.svg' with { loader: 'text' };
import { calculateActiveTimeOverPeriod, calculateResolution, ChronoUnit } from '@shared/components/chart/resolution';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputOf } from '@shared/edge/outputs';
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { QueryHistoricTimeseriesDataRequest } from '@shared/jsonrpc/history';
import { PeriodQuestion } from '@shared/open-site/period-question';
import type { ValueToText } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import type { HistoryPeriod } from '@shared/type/period';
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
        [value]="activeSecondsOverPeriod.answer()"
        [converter]="toDuration"
      />
    </a>
  `,
  host: { '[class.waiting]': 'activeSecondsOverPeriod.isRunning()' },
})
export class ChpSocWidgetComponent extends AbstractFlatWidget {
  protected readonly activeSecondsOverPeriod = new PeriodQuestion(period => this.queryActiveSeconds(period), this.isInitialized);
  /**
   * Makes the formatter anew on each call, so that it follows the current language.
   */
  protected readonly toDuration: ValueToText = seconds => FORMAT_SECONDS_TO_DURATION(Language.numberLocale())(seconds);

  constructor() {
    super();
    addIcons({ flameOutline });
  }

  private async queryActiveSeconds({ from, to }: HistoryPeriod): Promise<number | null> {
    const output = outputOf(this.component());
    // Without an output there is nothing to ask for, and null keeps that apart from 0 seconds.
    if (!output) {
      return null;
    }
    // A step of a day or longer becomes one day, a shorter one stays. The request and the
    // calculation below have to use the same resolution, or the shares would be multiplied by the
    // wrong length of time.
    const scale = calculateResolution(this.service, from, to);
    // A day without any record costs only its own time, not that of a whole month.
    const resolution = ChronoUnit.isAtLeast(scale.resolution.unit, 'Days') ? DAYS : scale.resolution;
    // Starts at the later of the two dates; `from` is given, which is what the `!` relies on.
    const request = new QueryHistoricTimeseriesDataRequest(maxDate(from, this.edge.firstSetupProtocol)!, to, [output], resolution);
    const answer = await this.edge.sendRequest(this.service.websocket, request);
    // No timestamps means that nothing was recorded, which gives null and not a duration of 0.
    return answer.result.timestamps?.length ? calculateActiveTimeOverPeriod(output.toString(), answer.result, resolution, to) : null;
  }
}
