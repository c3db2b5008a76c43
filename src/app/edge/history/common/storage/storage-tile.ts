import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, from, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_TO_KILO_WATTHOURS } from '@shared/format/value-texts';
import { followPeriod } from '@shared/open-site/follow-period';
import { ownEdge } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import type { HistoryPeriod } from '@shared/type/period';
import type { Value } from '@shared/type/value';

const LINES = [
  { name: 'General.CHARGE', channel: '_sum/EssDcChargeEnergy' },
  { name: 'General.DISCHARGE', channel: '_sum/EssDcDischargeEnergy' },
];

/** What went into the batteries, and what came out. */
@Component({
  selector: 'ax-storage-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a
      axFlatWidget
      [title]="'General.storageSystem' | translate"
      [icon]="{ name: 'ax-storage', color: 'success' }"
      routerLink="storagechart"
    >
      @for (line of lines; track line) {
        <ax-flat-widget-line [name]="line.name | translate" [value]="energies()?.[line.channel]" [converter]="toKilowattHours" />
      }
    </a>
  `,
  host: { '[class.waiting]': '!energies()' },
})
export class StorageTile {
  private readonly service = inject(Service);
  private readonly edge = ownEdge();

  protected readonly lines = LINES;
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;
  /** Null until the answer for the latest period is there. */
  protected readonly energies = toSignal(followPeriod().pipe(switchMap(period => this.query(period).pipe(startWith(null)))));

  private query(period: HistoryPeriod): Observable<Record<string, Value>> {
    const channels = LINES.map(({ channel }) => ChannelAddress.fromString(channel));
    return from(this.service.queryEnergy(period.from, period.to, channels, this.edge)).pipe(
      map(({ result }) => result.data),
      // The energy chart above has the banner that tells why.
      catchError(() => of({})),
    );
  }
}
