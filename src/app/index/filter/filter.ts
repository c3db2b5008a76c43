/*
 * Shows one multiple-choice field per filter and turns the choices into search parameters for the
 * list of sites. When a popover closes, searchOnChange() merges that field's selection into the
 * parameters gathered so far and emits the result if something changed. Because the parameters are
 * kept here between two fields, product types and states narrow the list together.
 */
import { Component, computed, inject, output } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import type { EdgeFilters } from '@shared/jsonrpc/backend';
import { Service } from '@shared/service/service';
import { type EdgeFilter, select, SUM_STATES } from './search-params';

/** Narrows the list of sites down to some products or states. */
@Component({
  selector: 'ax-filter',
  imports: [IonSelect, IonSelectOption],
  template: `
    @for (filter of filters(); track filter.category) {
      <ion-select
        #field
        multiple
        interface="popover"
        [interfaceOptions]="service.isSmartphoneResolution() ? { size: 'auto', alignment: 'start' } : {}"
        labelPlacement="floating"
        [label]="filter.placeholder"
        (ionDismiss)="searchOnChange(field.value, filter)"
      >
        @for (option of filter.options; track option.value) {
          <ion-select-option [value]="option.value">{{ option.name }}</ion-select-option>
        }
      </ion-select>
    }
  `,
  styleUrl: './filter.css',
})
export class FilterComponent {
  readonly setSearchParams = output<EdgeFilters>();

  protected readonly service = inject(Service);
  private readonly translate = inject(TranslateService);
  protected readonly filters = computed(() => {
    // The value is thrown away: reading the signal makes the names be built anew when the language
    // changes.
    this.translate.currentLang();
    return [environment.PRODUCT_TYPES(this.translate) as EdgeFilter, SUM_STATES(this.translate)];
  });
  private searchParams: EdgeFilters = {};

  protected searchOnChange(selection: string[] | null | undefined, filter: EdgeFilter): void {
    // Null or undefined counts as an empty selection, which takes this category out of the
    // parameters.
    const searchParams = select(this.searchParams, filter, selection ?? []);
    // Compared by identity, since select() hands back the same object for an unchanged selection.
    // Closing a popover without a change therefore emits nothing.
    if (searchParams !== this.searchParams) {
      this.searchParams = searchParams;
      this.setSearchParams.emit(searchParams);
    }
  }
}
