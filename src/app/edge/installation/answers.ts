import type { Category } from '@shared/jsonrpc/commissioning';
import { Country } from '@shared/type/country';
import type { GridMeter, GridMeterCategory } from '@shared/type/meter';
import type { Coupler } from './coupler';
import type { BatteryTarget, FeedInSetting, FeedInType, GridSetting, ModbusBridgeType } from './enums';

/**
 * All that an installer has answered, as plain data: it is stored whole after every step, and comes back whole after a reload.
 * So it holds nothing secret, and nothing that JSON doesn't know.
 */
export interface Answers {
  /** Until the model is certain, nobody knows how many steps there will be. */
  showViewCount: boolean;
  installer: Person;
  customer: Person;
  location: SiteLocation;
  isController14aActivated: boolean;
  emergencyReserve: EmergencyReserve;
  lineSideMeterFuse: LineSideMeterFuse;
  feedInLimitation: FeedInLimitation;
  /** Follows from the others. The configuration needs it. */
  requiredControllerIds: RequiredController[];
  serialNumbers: { modules: SerialNumber[] };
  typedSerialNumbers?: TypedSerialNumbers;
  numberOfModulesPerTower: number;
}

export interface BranaAnswers extends Answers {
  avu?: { isIncluded: boolean; serialNumber?: string };
  energyFlowMeter: EnergyFlowMeter;
  mppt: Mppt;
  pv: { dc: DcPv[] };
  batteryInverter: { shadowManagementDisabled: boolean };
}

/** Of a Maxil whose components the client creates. */
export interface ComponentMaxilAnswers extends Answers {
  modbusBridgeType: ModbusBridgeType;
}

export interface Maxil92Answers extends Answers {
  gridSetting: GridSetting | null;
  checklist: Checklist;
  batteryStartStopTarget: BatteryTarget;
}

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
  /** An answer that is no other than this follows it when more power is installed. */
  proposedMaximum?: number;
  naProtection?: boolean;
  feedInSetting?: FeedInSetting;
  fixedPowerFactor?: FeedInSetting;
  isManualProperlyFollowedAndRead?: boolean;
}

/** What hangs on one input of the inverter. */
export interface DcPv {
  isSelected: boolean;
  alias?: string;
  /** Installed power in watts peak; where two strings share the input, that of each. */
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

/** Whether the client puts a controller into the scheduler even where the site's app manager could. */
export enum SchedulerIdBehaviour {
  MANAGED_BY_APP_MANAGER,
  ALWAYS_INCLUDE,
}

export interface RequiredController {
  componentId: string;
  behaviour: SchedulerIdBehaviour;
}

export interface SerialNumber {
  label: string;
  /** With its prefix. */
  value: string | null;
}

export interface TowerCounts {
  numberOfTowers: number;
  numberOfModulesPerTower: number;
}

/** The forms of the serial numbers as they were left. */
export interface TypedSerialNumbers {
  /** What the site said of its battery. The installer may have corrected it: then `counts` differ. */
  told: TowerCounts;
  counts: TowerCounts;
  /** What stands in their fields. It differs until the installer confirms it. */
  typedCounts: TowerCounts;
  /** For each tower, the texts by their fields. */
  towers: Record<string, string>[];
  /** What the site has read in their place. */
  read?: Record<string, string>[];
}

export interface SummaryRow {
  label: string;
  value: string | number | undefined;
}

export interface SummaryTable {
  header: Category;
  rows: SummaryRow[];
}

/** Zero is no rating. */
export function ratingOf({ otherValue, fixedValue }: LineSideMeterFuse): number | undefined {
  return otherValue || (fixedValue === OTHER_RATING ? undefined : fixedValue);
}

/** Where the system stands; unknown until the location has been answered. */
export function countryOf({ customer, location }: Pick<Answers, 'customer' | 'location'>): Country | undefined {
  return (location.isEqualToCustomerData ? customer : location).country;
}

/** A site counts as German until it is known not to be. */
export function isAbroad(answers: Pick<Answers, 'customer' | 'location'>): boolean {
  return (countryOf(answers) ?? Country.GERMANY) !== Country.GERMANY;
}

/** Before anything has been asked; the rest follows from the system. */
export function firstAnswers() {
  return {
    showViewCount: false,
    installer: {},
    customer: { isCorporateClient: false },
    location: { isEqualToCustomerData: false, isCorporateClient: false },
    isController14aActivated: true,
    requiredControllerIds: [],
    serialNumbers: { modules: [] },
  } satisfies Partial<Answers>;
}
