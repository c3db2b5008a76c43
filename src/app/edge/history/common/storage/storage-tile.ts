/*
 * Shows the energy charged and discharged in a period, on a card that links to the storage chart.
 * PeriodQuestion runs the query and holds its answer, from which the template picks the value of
 * each line. While the query runs, the host has the class `waiting`, and without an answer the
 * lines get undefined.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_TO_KILO_WATTHOURS } from '@shared/format/value-texts';
import { ownEdge } from '@shared/open-site/own-edge';
import { PeriodQuestion } from '@shared/open-site/period-question';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';

/**
 * The channel is both what the query asks for and the key under which the template finds the
 * value, so one string has to serve both.
 */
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
        <ax-flat-widget-line [name]="line.name | translate" [value]="energies.answer()?.[line.channel]" [converter]="toKilowattHours" />
      }
    </a>
  `,
  host: { '[class.waiting]': 'energies.isRunning()' },
})
export class StorageTile {
  private readonly service = inject(Service);
  private readonly edge = ownEdge();

  protected readonly lines = LINES;
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;
  /** If it fails, the energy chart above has the banner that tells why. */
  protected readonly energies = new PeriodQuestion(async ({ from, to }) => {
    const channels = LINES.map(({ channel }) => ChannelAddress.fromString(channel));
    // Keeps only the values by channel. A failed query rejects here and is left to PeriodQuestion.
    return (await this.service.queryEnergy(from, to, channels, this.edge)).result.data;
  });
}
