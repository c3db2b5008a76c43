/*
 * Shows the answers of the whole installation as tables and lets the installer go on only after
 * three ticks. The tables are derived from the current model and site, while the ticks live in a
 * separate draft that begins empty. Next reads that draft and either says by toast what is missing
 * or emits the event that leads on to the next view.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { exactValue } from '@shared/format/exact-value';
import { toTranslatedString } from '@shared/jsonrpc/commissioning';
import { Service } from '@shared/service/service';
import { getLink, type WebLinks } from '../../enums';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';
import { summaryTables } from './summary-tables';

interface Confirmations {
  isAgbAccepted?: boolean;
  isGuaranteeConditionsAccepted?: boolean;
  isDevicesActiveChecked?: boolean;
}

/** The last look before the site is configured. The confirmations are asked at each visit, and kept nowhere. */
@Component({
  selector: 'configuration-summary',
  imports: [FormStepView, TranslatePipe],
  templateUrl: './configuration-summary.html',
  styleUrl: './configuration-summary.css',
})
export class ConfigurationSummaryComponent extends FormStep<Confirmations> {
  private readonly service = inject(Service);

  /**
   * Being computed, the tables are rebuilt when the model or the site changes, not at each
   * rendering, so the time of installation shown is that of the last rebuild. Numbers become text
   * here; a value that is already text passes as it is.
   */
  protected readonly tableData = computed(() =>
    summaryTables(this.ibn(), this.edge().id, new Date()).map(({ header, rows }) => ({
      header: toTranslatedString(header, this.translate),
      rows: rows.map(({ label, value }) => ({ label, value: typeof value === 'number' ? exactValue(value, '') : value })),
    })),
  );

  protected ask({ facts }: StorageSystemIbn): Question<Confirmations> {
    const { gtcLink, warrantyLink } = facts.gtcAndWarrantyLinks;
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_SUMMARY.${name}`);
    const acceptance = (key: keyof Confirmations, name: string, link: WebLinks) => ({
      key,
      type: 'checkbox',
      wrappers: ['form-field-checkbox-hyperlink'],
      props: { label: text(name), description: text('ACCEPT'), url: getLink(link), required: true },
    });
    return {
      record: this.asDraft({}),
      fields: [
        acceptance('isAgbAccepted', 'GTC_ACCEPT', gtcLink),
        acceptance('isGuaranteeConditionsAccepted', 'WARRANTY_TERMS', warrantyLink),
        { key: 'isDevicesActiveChecked', type: 'checkbox', props: { label: text('DEVICE_ACTIVE_CHECKED'), required: true } },
      ],
    };
  }

  /**
   * One toast per click: with the terms accepted but the warranty and the devices open, just the
   * first message appears. The devices come up once both acceptances are there. A box that was not
   * touched is undefined and counts as unticked.
   */
  override onNextClicked(): void {
    const { isAgbAccepted, isGuaranteeConditionsAccepted, isDevicesActiveChecked } = this.answers();
    if (!isAgbAccepted || !isGuaranteeConditionsAccepted) {
      void this.service.toast('Akzeptieren Sie die AGB und Garantiebedingungen um fortzufahren.', 'warning');
    } else if (!isDevicesActiveChecked) {
      void this.service.toast('Prüfen Sie, ob Batterie und Wechselrichter eingeschaltet sind und bestätigen Sie dies.', 'warning');
    } else {
      this.nextViewEvent.emit();
    }
  }
}
