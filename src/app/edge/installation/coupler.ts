import type { Translate } from '@shared/type/translate';
import { picture } from './tables';

/** The field-bus coupler that switches the grid disconnection of a Maxil 30. */
export enum Coupler {
  WEIDMUELLER,
  WAGO,
}

/** `label` stands at the choice, `alias` names the component: both are keys of texts. */
export const COUPLERS: Record<Coupler, { factoryId: string; imageUrl: string; label: string; alias: string }> = {
  [Coupler.WEIDMUELLER]: {
    factoryId: 'IO.Weidmueller.UR20',
    imageUrl: picture('coupler-weidmueller'),
    label: 'INSTALLATION.CONFIGURATION_EXECUTE.LABEL.WEIDMUELLER_BRIDGE',
    alias: 'INSTALLATION.CONFIGURATION_EXECUTE.WEIDMUELLER_BRIDGE',
  },
  [Coupler.WAGO]: {
    factoryId: 'IO.WAGO',
    imageUrl: picture('coupler-wago'),
    label: 'INSTALLATION.CONFIGURATION_EXECUTE.LABEL.WAGO_BRIDGE',
    alias: 'INSTALLATION.CONFIGURATION_EXECUTE.WAGO_BRIDGE',
  },
};

export const toFactoryId = (coupler: Coupler): string => COUPLERS[coupler].factoryId;
export const toImageUrl = (coupler: Coupler): string => COUPLERS[coupler].imageUrl;
export const toLabelString = (coupler: Coupler, translate: Translate): string => translate.instant(COUPLERS[coupler].label);
export const toAliasString = (coupler: Coupler, translate: Translate): string => translate.instant(COUPLERS[coupler].alias);
