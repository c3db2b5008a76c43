import { Category } from '@shared/jsonrpc/commissioning';
import { COUNTRY_OPTIONS } from '@shared/type/country';
import type { Translate } from '@shared/type/translate';
import type { AbstractIbn } from './abstract-ibn';
import type { Person, SummaryRow } from './answers';
import { store } from './store';

export class IbnUtils {
  static addIbnToSessionStorage(ibn: AbstractIbn): void {
    // The translation service refers back to itself.
    store.write(
      'ibn',
      JSON.stringify(ibn, (name, member) => (name === 'translate' ? undefined : member)),
    );
  }

  static getCountryLabel(country: string | undefined, translate: Translate): string {
    return COUNTRY_OPTIONS(translate).find(({ value }) => value === country)?.label ?? '';
  }

  /** A person as rows of the summary. */
  static fillData(person: Person, category: Category, translate: Translate): SummaryRow[] {
    const row = (name: string, value: string | undefined) => ({ label: translate.instant(`Register.Form.${name}`), value });
    const hasCompany = category === Category.INSTALLER || (category === Category.CUSTOMER && person.isCorporateClient);
    return [
      ...(hasCompany ? [row('company', person.companyName)] : []),
      row('lastname', person.lastName),
      row('firstname', person.firstName),
      row('street', person.street),
      row('zip', person.zip),
      row('city', person.city),
      row('country', IbnUtils.getCountryLabel(person.country, translate)),
      row('email', person.email),
      ...(person.phone ? [row('phone', person.phone)] : []),
    ];
  }

  static removePrefix(serialNumber: string, prefix: string): string {
    return serialNumber.startsWith(prefix) ? serialNumber.slice(prefix.length) : serialNumber;
  }
}
