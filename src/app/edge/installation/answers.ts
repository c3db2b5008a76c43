import type { Category } from '@shared/jsonrpc/commissioning';
import type { Country } from '@shared/type/country';
import type { GridMeterCategory } from '@shared/type/meter';
import type { FeedInSetting, FeedInType, PowerFactor } from './enums';
import type { Coupler, GridMeter } from './tables';

// The records that the steps fill. A member whose field is hidden or not yet answered is missing.

export interface Person {
  isCorporateClient?: boolean;
  companyName?: string;
  lastName?: string;
  firstName?: string;
  street?: string;
  zip?: string;
  city?: string;
  country?: Country;
  email?: string;
  emailConfirm?: string;
  phone?: string;
}

export interface SiteLocation extends Person {
  /** Then the customer's data stand for the location. */
  isEqualToCustomerData?: boolean;
}

export interface EmergencyReserve {
  /** The system can supply the house while the grid is down. */
  isEnabled: boolean;
  /** `value` percent of the battery are held back for that. */
  isReserveSocEnabled?: boolean;
  value?: number;
  minValue: number;
  coupler?: Coupler;
}

/** The choice in the list of ratings that asks for `otherValue`. */
export const OTHER_RATING = -1;

/** Ratings in ampere. */
export interface LineSideMeterFuse {
  category: Category;
  fixedValue?: number;
  otherValue?: number;
  meterType?: GridMeter;
}

export interface FeedInLimitation {
  feedInType: FeedInType;
  /** In watts. */
  maximumFeedInPower?: number;
  naProtection?: boolean;
  feedInSetting?: FeedInSetting;
  fixedPowerFactor?: PowerFactor | FeedInSetting.Undefined;
  isManualProperlyFollowedAndRead?: boolean;
}

/** What hangs on one input of the inverter. */
export interface DcPv {
  isSelected: boolean;
  alias?: string;
  /** Installed power in watts peak. */
  value?: number;
  orientation?: string;
  moduleType?: string;
  modulesPerString?: number;
  portsConnected?: boolean;
}

/** Which inputs of the inverter carry a string. */
export interface Mppt {
  [input: `mppt${number}`]: boolean;
  connectionCheck?: boolean;
}

export interface EnergyFlowMeter {
  meter: GridMeterCategory;
  /** Primary current of the transformers in ampere. */
  value?: number;
}

/** An item with several steps has a tick for each. */
export type Checklist = Record<string, boolean | boolean[] | undefined>;

export interface SerialNumber {
  label: string;
  /** With its prefix. */
  value: string | null;
}

export interface TowerCounts {
  numberOfTowers: number;
  numberOfModulesPerTower: number;
}

export interface SummaryRow {
  label: string;
  value: string | number | boolean | undefined;
}

export interface SummaryTable {
  header: Category;
  rows: SummaryRow[];
}

/** Zero is no rating. */
export function ratingOf({ otherValue, fixedValue }: LineSideMeterFuse): number | undefined {
  return otherValue || (fixedValue === OTHER_RATING ? undefined : fixedValue);
}
