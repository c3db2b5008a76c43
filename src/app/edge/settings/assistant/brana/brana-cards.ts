/*
 * Builds the cards for a home storage out of lines that pair a label with a channel address and a
 * converter. Most addresses are fixed, such as `battery0` or `ess0`; the configuration is asked
 * only for the solar trackers, whose number and ids differ from site to site. No values are read
 * while building: the cards only say which channels to follow and how to write what comes in.
 */
import type { EdgeConfig } from '@shared/edge/edge-config';
import * as Converter from '@shared/format/converter';
import type { Translate } from '@shared/type/translate';
import { allowedPowers, type Card, card, cellVoltageCard, figure, inGerman, line, type Row, spread } from '../readings';

/**
 * Compared as whole factory ids. A charger of a kind that isn't listed here gets no row.
 */
const TRACKERS = ['GoodWe.Charger-PV1', 'GoodWe.Charger-PV2', 'GoodWe.Charger.Two-String', 'GoodWe.Charger.Mppt.Two-String'];
/**
 * The pattern is that of Angular's number pipe: at least one digit before the point and exactly
 * one after it. `WATT` below asks for no decimals.
 */
const AMPERE = inGerman('1.1-1', 'A');
const WATT = inGerman('1.0-0', 'W');
/**
 * Needed twice, for the line and for its `isShown`, which must look at the same channel.
 */
const METER_CATEGORY = 'meter0/_PropertyGoodWeMeterCategory';

/**
 * One row for each matching component, under the alias given on site. Without a match the card has
 * no rows. The current gets a converter of its own with the factor 1000, unlike the battery's,
 * which uses `AMPERE`.
 */
function trackers(config: EdgeConfig): Row[] {
  return Object.values(config.components)
    .filter(({ factoryId }) => TRACKERS.includes(factoryId))
    .map(({ id, alias }) => ({
      name: alias,
      figures: [
        figure(`${id}/Voltage`, Converter.VOLTAGE_IN_MILLIVOLT_TO_VOLT),
        figure(`${id}/Current`, inGerman('1.1-1', 'A', 1000)),
        figure(`${id}/ActualPower`, WATT),
      ],
    }));
}

/**
 * Makes three rows from the id of a meter, with the phase as the suffix of each channel: `meter0`
 * and `L1` lead to `meter0/VoltageL1`, `meter0/CurrentL1` and `meter0/ActivePowerL1`. Used for
 * both the grid meter and the backup meter, so a change shows on both cards.
 */
function phases(meterId: string): Row[] {
  return ['L1', 'L2', 'L3'].map(phase => ({
    name: `Phase ${phase}`,
    figures: [
      figure(`${meterId}/Voltage${phase}`, inGerman('1.0-3', 'V', 1000)),
      figure(`${meterId}/Current${phase}`, inGerman('1.0-3', 'A', 1000)),
      figure(`${meterId}/ActivePower${phase}`, WATT),
    ],
  }));
}

/**
 * `satisfies` checks that each entry is a card but keeps the keys in the inferred type, so the
 * template can name `cards.gridMeter` and a misspelled key fails to compile. `translate` serves
 * only the state of charge and the meter category; the other labels are written here in German.
 * The inverter card takes a second list of lines, in which `DredCmd` appears twice, read through
 * two converters.
 */
export function branaCards(config: EdgeConfig, translate: Translate) {
  const soc = translate.instant('General.soc');
  return {
    battery: card('Batterie', [
      line(soc, 'battery0/Soc', Converter.STATE_IN_PERCENT),
      line('Be- & Entladestrom', 'battery0/Current', AMPERE),
      line('Maximaler Beladestrom', 'battery0/ChargeMaxCurrent', AMPERE),
      line('Maximaler Entladestrom', 'battery0/DischargeMaxCurrent', AMPERE),
      line('Gesamtspannung', 'battery0/Voltage', Converter.VOLTAGE_TO_VOLT),
      line('Ladeschlussspannung', 'battery0/ChargeMaxVoltage', Converter.VOLTAGE_TO_VOLT),
      line('Entladeschlussspannung', 'battery0/DischargeMinVoltage', Converter.VOLTAGE_TO_VOLT),
      line('Anzahl der Batteriemodule', 'battery0/NumberOfModulesPerTower'),
      line('Anzahl der Batterietürme', 'battery0/NumberOfTowers'),
      line('Status', 'battery0/StateMachine', Converter.CONVERT_TO_BATTERY_STATE),
    ]),
    trackers: card('MPP-Tracker', trackers(config)),
    gridMeter: card('meter0 (Grid-Meter)', [
      ...phases('meter0'),
      {
        ...line('Kategorie', METER_CATEGORY, Converter.CONVERT_TO_GRID_METER_CATEGORY(translate)),
        // Hides the row while the meter reports no category. The comparison is with null, so a
        // category of 0 still counts as reported.
        isShown: values => values[METER_CATEGORY] != null,
      },
    ]),
    backupMeter: card('meter2 (Notstromverbraucher)', phases('meter2')),
    storage: card('ess0', [
      line(soc, 'ess0/Soc', Converter.STATE_IN_PERCENT),
      line('Be- & Entladeleistung', 'ess0/DcDischargePower', WATT),
      line('DC PV-Leistung (PV1 + PV2)', '_sum/ProductionDcActualPower', WATT),
      allowedPowers('ess0/AllowedChargePower', 'ess0/AllowedDischargePower'),
      line('Status', 'ess0/StateMachine', Converter.CONVERT_TO_ESS_STATE),
    ]),
    inverter: card(
      'Wechselrichter (batteryInverter0)',
      [
        line('Radiatortemperatur (Kühlkörper)', 'batteryInverter0/RadiatorTemperature', Converter.TEMPERATURE_IN_DEGREES),
        line('Umgebungstemperatur', 'batteryInverter0/AirTemperature', Converter.TEMPERATURE_IN_DEGREES),
        line('ARM-Softwareversion', 'batteryInverter0/ArmFmVersion'),
        line('ARM-Betaversion', 'batteryInverter0/ArmBetaVersion'),
        line('DSP-Softwareversion', 'batteryInverter0/DspFmVersionMaster'),
        line('DSP-Betaversion', 'batteryInverter0/DspBetaVersion'),
        line('GoodWe Type', 'batteryInverter0/GoodweType', Converter.CONVERT_TO_GOODWE_TYPE),
        line('Batteriemodus (BatteryMode)', 'batteryInverter0/BatteryMode', Converter.CONVERT_TO_BATTERY_MODE),
        line('Netzmodus (GridMode)', 'batteryInverter0/GridMode', Converter.CONVERT_TO_GRID_MODE),
        line('Notstrommodus (BackupEnable)', 'batteryInverter0/BackUpEnable', Converter.CONVERT_TO_BACKUP_ENABLE),
        line('Ländereinstellung', 'batteryInverter0/SafetyCountryCode', Converter.CONVERT_TO_SAFETY_COUNTRY_CODE),
      ],
      [
        line('Rundsteuerempfänger', 'batteryInverter0/DredCmd', Converter.CONVERT_TO_EXTERNAL_RECEIVER_LIMITATION),
        line('DREDCmd', 'batteryInverter0/DredCmd', Converter.CONVERT_TO_DRED_CMD),
      ],
    ),
    cellVoltages: cellVoltageCard('battery0'),
    cellTemperatures: card('Zelltemperaturen', [
      line('Minimale Zelltemperatur', 'battery0/MinCellTemperature', Converter.TEMPERATURE_IN_DEGREES),
      line('Maximale Zelltemperatur', 'battery0/MaxCellTemperature', Converter.TEMPERATURE_IN_DEGREES),
      { name: 'Maximale Zelltemperaturdifferenz', figures: [spread('battery0', 'Temperature', Converter.TEMPERATURE_IN_DEGREES)] },
    ]),
  } satisfies Record<string, Card>;
}
