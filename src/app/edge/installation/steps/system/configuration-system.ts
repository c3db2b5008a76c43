/*
 * Finds out which EMS box the site has, offers the product lines that go with it and turns the
 * choice into a model. The question waits for that request, because the options depend on it. A
 * failed request still leads to a question, though perhaps one without options, and the page then
 * says that there is no product.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { links } from '@environments/links';
import { GetEmsTypeRequest } from '@shared/jsonrpc/commissioning';
import { Service } from '@shared/service/service';
import type { AbstractIbn } from '../../abstract-ibn';
import type { SystemType } from '../../enums';
import { store } from '../../store';
import { System } from '../../system';
import { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { optionsOf } from '../../tables';
import { FormStep, FormStepView, type Question } from '../form-step';
import { ManualLink } from '../manual-link';
import { productLines } from './product-lines';

interface Choice {
  type?: SystemType;
}

/**
 * Asks for the product line. As in the two steps that may follow, another answer than before is a new model, and nothing of the old one
 * stays. The same answer changes nothing.
 */
@Component({
  selector: 'configuration-system',
  imports: [FormStepView, ManualLink, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_SYSTEM.TITLE' | translate">
      @if (hasNoProduct()) {
        <p class="hint care" role="alert">{{ 'INSTALLATION.CONFIGURATION_SYSTEM.NO_PRODUCT' | translate }}</p>
      }
      <ax-manual-link [url]="manual" />
    </ax-form-step>
  `,
})
export class ConfigurationSystemComponent extends FormStep<Choice, AbstractIbn> {
  private readonly service = inject(Service);

  protected readonly manual = environment.theme === 'Lumbrel' ? links.MANUALS.SYSTEM.BRANA.BRANA_10 : undefined;
  protected readonly hasNoProduct = signal(false);

  protected async ask(): Promise<Question<Choice>> {
    const options = optionsOf(productLines(environment.theme, await this.fetchEmsType()));
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.PRODUCT_NAME');
    this.hasNoProduct.set(options.length === 0);
    return { record: this.asDraft({}), fields: [{ key: 'type', type: 'radio', props: { label, options, required: true } }] };
  }

  protected override accept({ type }: Choice, ibn: AbstractIbn): AbstractIbn | undefined {
    // The step may hold any AbstractIbn, so facts is read only once it is known to be a storage
    // system.
    const isSame = ibn instanceof StorageSystemIbn && ibn.facts.systemType === type;
    return isSame ? ibn : System.getSystemObjectFromSystemType(type, this.translate);
  }

  private async fetchEmsType(): Promise<string | null | undefined> {
    try {
      // The default turns a missing emsType into null, so that undefined is left to mean a failed
      // request. productLines tells the two apart: null offers lines, undefined none, save in the
      // one edition whose list is fixed.
      const { emsType = null } = (await this.service.websocket.sendRequest(new GetEmsTypeRequest({ edgeId: this.edge().id }))).result;
      // The site may have changed while the request ran; then the answer isn't stored, though the
      // caller still gets it.
      if (store.isAbout(this.edge().id)) {
        // Session storage holds text, so an unknown box is stored as the word null.
        store.write('emsType', String(emsType));
      }
      return emsType;
    } catch (failure) {
      this.service.handleError(failure);
      return undefined;
    }
  }
}
