/*
 * Describes the cards and rows of a container storage as data. No channel is read here: each
 * figure names its addresses and brings the function that later makes text from their values.
 * Battery and inverter rows are made per component, while the cooling card is a constant, as its
 * addresses are fixed.
 */
import type { EdgeComponent } from '@shared/edge/edge-config';
import * as Converter from '@shared/format/converter';
import type { ChannelValues } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { allowedPowers, type Card, card, figure, line, MILLIVOLT, RAW, type Row, spread, type Tone } from '../readings';

const HEATER = 'system0/HeaterRunningState';
const COMPRESSORS = ['system0/Compressor1RunningState', 'system0/Compressor2RunningState'];

export function getHeatingState(values: ChannelValues): string {
  // Asked first, so the heater wins: with heater and compressor both at 1 the state is HEATING. A
  // value that hasn't arrived counts as not running.
  if (values[HEATER] === 1) {
    return 'HEATING';
  }
  return COMPRESSORS.some(address => values[address] === 1) ? 'COOLING' : '';
}

/** How far the cells may drift apart. */
export function toneOfSpread(millivolts: Value): Tone {
  // Without a value there is nothing to warn of. Both thresholds belong to the middle tone: 19 is
  // good, 20 and 50 are care, 51 is stop.
  if (millivolts == null || millivolts < 20) {
    return 'good';
  }
  return millivolts > 50 ? 'stop' : 'care';
}

/** `firmware`: null until the battery has told it. */
export function batteryRow({ id, alias }: EdgeComponent, firmware: string | null): Row {
  // The spread comes without a name and gets one here, since it stands in a row of many. The
  // firmware is a fixed text without channels, so a new version only shows once the row is built
  // anew.
  return {
    name: alias,
    figures: [
      figure(`${id}/Soc`, Converter.STATE_IN_PERCENT),
      figure(`${id}/Voltage`, Converter.VOLTAGE_TO_VOLT),
      { ...spread(id, 'Voltage', MILLIVOLT), name: 'Zellspannungsdifferenz' },
      figure(`${id}/PackShuntTemperature`, Converter.TEMPERATURE_IN_DEGREES, 'ShuntTemperature'),
      figure(`${id}/MaxCellTemperature`, Converter.TEMPERATURE_IN_DEGREES, 'maxTemp'),
      figure(`${id}/MinCellTemperature`, Converter.TEMPERATURE_IN_DEGREES, 'minTemp'),
      ...(firmware === null ? [] : [{ name: 'FW', channels: [], text: () => firmware }]),
      figure(`${id}/StateMachine`, Converter.CONVERT_TO_BATTERY_STATE),
    ],
  };
}

export function inverterRow({ id, alias }: EdgeComponent): Row {
  // The two states use different converters, as their numbers are read by different lists. The
  // firmware is shown as it comes, or as "-" while it has no value.
  return {
    name: alias,
    figures: [
      figure(`${id}/S1Vr`, RAW, 'Firmware'),
      figure(`${id}/S64201CurrentState`, Converter.CONVERT_TO_BATTERY_INVERTER_STATE),
      figure(`${id}/StateMachine`, Converter.CONVERT_TO_BATTERY_STATE),
    ],
  };
}

/**
 * The status names each channel that `getHeatingState` looks at. One left out here would not be
 * watched for this figure, and the state would be worked out without it.
 */
export const COOLING_CARD = card('Cooling Unit', [
  { name: 'STATUS', figures: [{ channels: [HEATER, ...COMPRESSORS], text: getHeatingState }] },
  line('Pump Status', 'system0/PumpRunningState', Converter.CONVERT_TO_ENABLED_DISABLED_STATE),
  line('Water Inlet Temp', 'system0/WaterInletTemp', Converter.TEMPERATURE_IN_DEGREES),
  line('Water Outlet Temp', 'system0/WaterOutletTemp', Converter.TEMPERATURE_IN_DEGREES),
  line('Water Inlet Pressure', 'system0/WaterInletPressure', Converter.CONVERT_TO_BAR),
  line('Water Outlet Pressure', 'system0/WaterOutletPressure', Converter.CONVERT_TO_BAR),
]);

export function storageCard(translate: Translate): Card {
  return card('Speichersystem', [
    line(translate.instant('General.soc'), '_sum/EssSoc', Converter.STATE_IN_PERCENT),
    line('Be- & Entladeleistung', '_sum/EssDischargePower', Converter.POWER_IN_WATT),
    allowedPowers('_sum/EssMinDischargePower', '_sum/EssMaxDischargePower'),
    line('Status', 'system0/StateMachine', Converter.CONVERT_TO_ESS_STATE),
  ]);
}
