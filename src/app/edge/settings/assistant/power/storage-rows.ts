/** Title, channel and unit, in the groups in which they are shown. */
export type Groups = readonly (readonly (readonly [title: string, channelId: string, unit: string])[])[];

/**
 * First what the storage system may do, then what it is told to do beside what it does. Each inner
 * list becomes a group of its own on the card. The channel ids lack the component, which is put in
 * front when the rows are built. The unit is only written behind the number and converts nothing,
 * so it must be the one in which the channel counts.
 */
export const ESS_ROWS: Groups = [
  [
    ['Allowed Charge Power', 'AllowedChargePower', 'W'],
    ['Allowed Discharge Power', 'AllowedDischargePower', 'W'],
    ['Max Apparent Power', 'MaxApparentPower', 'W'],
  ],
  [
    ['Result: Set Active Power', 'DebugSetActivePower', 'W'],
    ['Result: Actual Active Power', 'ActivePower', 'W'],
    ['Result: Set Reactive Power', 'DebugSetReactivePower', 'var'],
    ['Result: Actual Reactive Power', 'ReactivePower', 'var'],
  ],
];

/**
 * Limits for charging, then for discharging together with the forced currents, then the extremes
 * of the cells. The maximum current leads each of the first two groups, above the single limits.
 * Cell voltages stay in millivolts here, unlike in the charts, which scale them to volts.
 */
export const BATTERY_ROWS: Groups = [
  [
    ['Charge Max Current', 'ChargeMaxCurrent', 'A'],
    ['Battery-Protection: Charge-Limit from BMS', 'BpChargeBms', 'A'],
    ['Battery-Protection: Charge-Limit from Min-Voltage', 'BpChargeMinVoltage', 'A'],
    ['Battery-Protection: Charge-Limit from Max-Voltage', 'BpChargeMaxVoltage', 'A'],
    ['Battery-Protection: Charge-Limit from Min-Temperature', 'BpChargeMinTemperature', 'A'],
    ['Battery-Protection: Charge-Limit from Max-Temperature', 'BpChargeMaxTemperature', 'A'],
    ['Battery-Protection: Charge-Limit from Increase-Ramp', 'BpChargeIncrease', 'A'],
  ],
  [
    ['Discharge Max Current', 'DischargeMaxCurrent', 'A'],
    ['Battery-Protection: Discharge-Limit from BMS', 'BpDischargeBms', 'A'],
    ['Battery-Protection: Discharge-Limit from Min-Voltage', 'BpDischargeMinVoltage', 'A'],
    ['Battery-Protection: Discharge-Limit from Max-Voltage', 'BpDischargeMaxVoltage', 'A'],
    ['Battery-Protection: Discharge-Limit from Min-Temperature', 'BpDischargeMinTemperature', 'A'],
    ['Battery-Protection: Discharge-Limit from Max-Temperature', 'BpDischargeMaxTemperature', 'A'],
    ['Battery-Protection: Discharge-Limit from Increase-Ramp', 'BpDischargeIncrease', 'A'],
    ['Battery-Protection: Force-Charge', 'BpForceCharge', 'A'],
    ['Battery-Protection: Force-Discharge', 'BpForceDischarge', 'A'],
  ],
  [
    ['Min-Cell-Voltage', 'MinCellVoltage', 'mV'],
    ['Max-Cell-Voltage', 'MaxCellVoltage', 'mV'],
    ['Min-Cell-Temperature', 'MinCellTemperature', '°C'],
    ['Max-Cell-Temperature', 'MaxCellTemperature', '°C'],
  ],
];
