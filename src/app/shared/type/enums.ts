/*
 * What the numbers in an Edge's channels mean. `GridMode[2]` gives the name "OFF_GRID", and some screens show that name:
 * renaming a member changes what users read. A number that no member has gives `undefined`.
 */

export enum EssStateMachine {
  UNDEFINED = -1,
  START_BATTERY = 10,
  START_BATTERY_INVERTER = 11,
  STARTED = 12,
  STOP_BATTERY_INVERTER = 20,
  STOP_BATTERY = 21,
  STOPPED = 22,
  ERROR = 30,
}

/** Batteries and battery inverters share it. */
export enum BatteryStateMachine {
  UNDEFINED = -1,
  GO_RUNNING = 10,
  RUNNING = 11,
  GO_STOPPED = 20,
  ERROR = 30,
}

export enum BatteryMode {
  UNDEFINED = -1,
  NO_BATTERY = 0,
  STANDBY = 1,
  DISCHARGING = 2,
  CHARGING = 3,
}

export enum BatteryInverterState {
  UNDEFINED = -1,
  OFF = 1,
  SLEEPING = 2,
  STARTING = 3,
  MPPT = 4,
  THROTTLED = 5,
  SHUTTING_DOWN = 6,
  FAULT = 7,
  STANDBY = 8,
  PRECHARGE = 9,
  GRID_PRE_CONNECTED = 10,
  GRID_CONNECTED = 11,
  NO_ERROR_PENDING = 12,
}

/** Inverter models. */
export enum GoodWe {
  UNDEFINED = -1,
  GOODWE_GW10K_BT = 10,
  GOODWE_GW8K_BT = 11,
  GOODWE_GW5K_BT = 12,
  GOODWE_GW10K_ET = 20,
  GOODWE_GW8K_ET = 21,
  GOODWE_GW5K_ET = 22,
  TIRVANE_KRV_10_DAH = 30,
  TIRVANE_KRV_20_DAH = 120,
  TIRVANE_KRV_29_9_DAH = 130,
}

/** Emergency power of the inverter. */
export enum BackupEnable {
  AKTIVIERT = 1,
  DEAKTIVIERT = 2,
}

/** Demand response: one bit for each command, all eight for DRED0. */
export enum DredCmd {
  UNDEFINED = -1,
  DRED0 = 255,
  DRED1 = 1,
  DRED2 = 2,
  DRED3 = 4,
  DRED4 = 8,
  DRED5 = 16,
  DRED6 = 32,
  DRED7 = 64,
  DRED8 = 128,
}

export enum EnabledDisabledState {
  DISABLED = 0,
  ENABLED = 1,
}

/** Whether another system's set-points over Modbus/TCP are in force. */
export enum OverrideStatus {
  ACTIVE = 0,
  INACTIVE = 1,
  ERROR = 2,
}

/** The grid code that an inverter obeys. */
export enum SafetyCountryCode {
  UNDEFINED = -1,
  ITALY = 0,
  CZECH,
  GERMANY,
  SPAIN,
  GREECE_MAINLAND,
  DENMARK,
  BELGIUM,
  ROMANIA,
  G83_G59,
  AUSTRALIA,
  FRANCE,
  CHINA,
  GRID_DEFAULT_60HZ,
  POLAND,
  SOUTH_AFRICA,
  AUSTRALIA_L,
  BRAZIL,
  THAILAND_MEA,
  THAILAND_PEA,
  MAURITIUS,
  HOLLAND,
  NORTHERN_IRELAND,
  CHINESE_STANDARD_HIGHER,
  FRENCH_50HZ,
  FRENCH_60HZ,
  AUSTRALIA_ERGON,
  AUSTRALIA_ENERGEX,
  HOLLAND_16_20A,
  KOREA,
  CHINA_STATION,
  AUSTRIA,
  INDIA,
  GRID_DEFAULT_50HZ,
  WAREHOUSE,
  PHILIPPINES,
  IRELAND,
  TAIWAN,
  BULGARIA,
  BARBADOS,
  // The inverters leave 39 out.
  G59_3 = 40,
  SWEDEN,
  CHILE,
  BRAZIL_LV,
  NEWZEALAND,
  IEEE1547_208VAC,
  IEEE1547_220VAC,
  IEEE1547_240VAC,
  DEFAULT_60_HZ_LV,
  DEFAULT_50_HZ_LV,
  AUSTRALIA_WESTERN,
  AUSTRALIA_MICRO_GRID,
  JP_50_HZ,
  JP_60_HZ,
  INDIA_HIGHER,
  DEWA_LV,
  DEWA_MV,
  SLOVAKIA,
  GREEN_GRID,
  HUNGARY,
  SRILANKA,
  SPAIN_ISLANDS,
  ERAGON_30_K,
  ENERGE_30_K,
  IEEE1547_230VAC,
  IEC61727_60HZ,
  SWITZERLAND,
  CEI_016,
  AUSTRALIA_HORIZON,
  CYPRUS,
  AUSTRALIA_SAPN,
  AUSTRALIA_AUSGRID,
  AUSTRALIA_ESSENTIAL,
  AUSTRALIA_PWCORE_CITI_PW,
}

/** The heating element's "mode" property. */
export enum Mode {
  MANUAL_ON = 'MANUAL_ON',
  MANUAL_OFF = 'MANUAL_OFF',
  AUTOMATIC = 'AUTOMATIC',
}

/** The heating element's "workMode" property. */
export enum WorkMode {
  TIME = 'TIME',
  NONE = 'NONE',
}

/** What has become of a change. */
export enum Status {
  SUCCESS = 0,
  ERROR = 1,
  PENDING = 2,
}

/** One step of a series that marks a time in a chart, such as an outage. */
export const ChartAnnotationState = { ON: 1, OFF: 0, OFF_HIDDEN: null } as const;
