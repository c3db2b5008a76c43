/*
 * Lays out how the larger batteries compare with the present one. The simulation's result comes in
 * as an input, getTableData turns it into finished texts in the user's language, and ROWS says
 * which of those texts make up a row. Only the table follows the input; language, layout and link
 * are settled when the component is built.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { Panel } from '@shared/components/panel/panel';
import type { SimulationResult } from '@shared/jsonrpc/simulation';
import { Service } from '@shared/service/service';
import { Language } from '@shared/type/language';
import { getTableData } from './extensions';

/**
 * Figure and total are keys of the objects that getTableData returns, so a key renamed there must
 * be renamed here. A capacity row pairs "+ 2.8" with "(= 19.6 kWh)"; null means that the row has
 * no total.
 */
const ROWS = [
  { name: 'SETTINGS.MOVARA.SAVINGS_LABEL', figure: 'gridSaving', total: null },
  { name: 'SETTINGS.MOVARA.CHARGE_DISCHARGE_CAPACITY', figure: 'maxChargeDischargePowerIncrease', total: 'totalChargeDischargePower' },
  { name: 'SETTINGS.MOVARA.TOTAL_CAPACITY', figure: 'capacityIncrease', total: 'totalCapacity' },
] as const;

/** Savings, power and capacity of each extension: side by side, or on a phone one below the other. */
@Component({
  selector: 'ax-battery-extension-detail',
  imports: [Panel, TranslatePipe],
  templateUrl: './battery-extension-detail.html',
  styleUrl: './battery-extension-detail.css',
})
export class DetailComponent {
  readonly simulatedData = input.required<SimulationResult>();

  private readonly service = inject(Service);
  /**
   * Has to stand above productLink, which reads it at once: field initializers run from top to
   * bottom.
   */
  private readonly locale = this.service.translate.getCurrentLang() ?? Language.DEFAULT.key;

  protected readonly rows = ROWS;
  /** Chosen once: turning the phone doesn't rearrange what is being read. */
  protected readonly isSmartPhoneResolution = this.service.isSmartphoneResolution();
  /**
   * English has a link of its own, and any other language gets the German one.
   */
  protected readonly productLink = environment.links.MOVARA.BRANA_10[this.locale === 'en' ? 'EN' : 'DE'];
  protected readonly tableData = computed(() => getTableData(this.simulatedData().simulationData, this.locale));
}
