import { Validators } from '@angular/forms';
import type { FormlyFieldConfig, FormlyFieldProps } from '@ngx-formly/core';
import type { TranslateService } from '@ngx-translate/core';
import { map, startWith } from 'rxjs';
import { COUNTRY_OPTIONS } from '@shared/type/country';

/** What a form asks about a person or a company. */
export interface PersonField {
  readonly key: string;
  /** Key of its text. */
  readonly label: string;
  readonly kind?: 'email' | 'country';
  readonly props?: FormlyFieldProps;
}

/** Labels and names of countries follow the language. */
export function personFields(translate: TranslateService, fields: readonly PersonField[]): FormlyFieldConfig[] {
  const countries = translate.onLangChange.pipe(
    startWith(null),
    map(() => COUNTRY_OPTIONS(translate)),
  );
  return fields.map(({ key, label, kind, props }) => ({
    key,
    type: kind === 'country' ? 'select' : 'input',
    props: { ...props, label, translate: true },
    ...(kind === 'country' && { expressions: { 'props.options': countries } }),
    ...(kind === 'email' && { validators: { validation: [Validators.email] } }),
  }));
}
