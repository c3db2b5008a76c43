/*
 * Holds the data of one Soltaro battery type: the registers that can be written, the readings by
 * category, and the lines of the chart. It has no logic of its own. `BatteryDashboard` passes
 * `read` through `readRows` and follows the channels of `read` and `write`, and `BatteryAction`
 * takes a `write` tuple apart. A threshold such as `StopParameterCellUnderVoltageProtection`
 * stands in all three parts under the same channel name, so a renamed channel has to be changed in
 * each of them. A name that the battery doesn't know turns its reading into a "nicht vorhanden"
 * row.
 */
import { type Dashboard, HIGHEST, LOWEST, PROTECTION, RECOVER } from './dashboard';

/**
 * In `write` the fourth entry is a hint and the fifth a unit that counts only if the channel's
 * record has none. The hints show how the thresholds pair up: under-voltage protection at 2700 mV
 * recovers at 2750, above it, and over-voltage protection at 3700 mV recovers at 3650, below it.
 * In `read` such a pair makes one row, with the recover value in brackets. The insulation rows
 * have an empty unit and a dependent channel without one, so both numbers stand bare. The chart
 * sets the lowest and highest cell voltage against the under- and over-voltage thresholds.
 */
export const SOLTARO_VERSION_B: Dashboard = {
  write: [
    {
      category: 'Modul-Details',
      channels: [
        ['AutoSetSlavesId', '0x2014', 'Neuadressierung aller Zellspannungssensoren', '1'],
        ['AutoSetSlavesTemperatureId', '0x2019', 'Neuadressierung aller Zelltemperatursensoren', '1'],
      ],
    },
    {
      category: 'Zell-Details',
      channels: [
        ['StopParameterCellUnderVoltageProtection', '0x2046', 'Untere Zuschaltspannung(Protection)', '2700', 'mV'],
        ['StopParameterCellUnderVoltageRecover', '0x2047', 'Untere Zuschaltspannung(Recover)', '2750', 'mV'],
        ['StopParameterCellOverVoltageProtection', '0x2040', 'Obere Abschaltspannung(Protection)', '3700', 'mV'],
        ['StopParameterCellOverVoltageRecover', '0x2041', 'Obere Abschaltspannung(Recover)', '3650', 'mV'],
        ['StopParameterCellVoltageDifferenceProtection', '0x2058', 'Maximale Zellspannungsdifferenz(Protection)', '500', 'mV'],
        ['StopParameterCellVoltageDifferenceProtectionRecover', '0x2059', 'Maximale Zellspannungsdifferenz(Recover)', '500', 'mV'],
      ],
    },
    {
      category: 'Gesamtsystem',
      channels: [
        ['SystemReset', '0x2004', 'BMS neustart', '1'],
        ['SetSoc', '0x20DF', 'Soc', '0 - 100', '%'],
        ['WorkParameterNumberOfModules', '0x20C1', 'Anzahl der Module', 'Anzahl'],
        ['BmsContactorControl', '0x2010', 'Precharge-Control', '1'],
        ['EmsCommunicationTimeout', '0x201C', 'Watchdog (EMS timeout protection)', '90', 'sec'],
        ['VoltageLowProtection', '0x201E', 'Abschaltspannung der Batterie', '', 'mV'],
        [
          'SetEmsAddress',
          '0x201B',
          'Aktuell nur lesbar. Zukünftig Unit-ID setzen (Vorsicht: BMS danach nicht mehr erreichbar - In BMS Komponente ändern)',
          '',
        ],
        ['Sleep', '0x201D', 'Sleep', ''],
      ],
    },
    {
      category: 'Isolationsüberwachung',
      channels: [
        ['WarnParameterInsulationAlarm', '0x2096', 'Isolationsüberwachung deaktivieren (Warnung Lvl 2)', '0'],
        ['WarnParameterInsulationAlarmRecover', '0x2097', 'Isolationsüberwachung deaktivieren (Warnung Lvl 1)', '0'],
        ['StopParameterInsulationProtection', '0x2056', 'Isolationsüberwachung deaktivieren (Stop Lvl 2)', '0'],
        ['StopParameterInsulationProtectionRecover', '0x2057', 'Isolationsüberwachung deaktivieren (Stop Lvl 1)', '0'],
      ],
    },
  ],
  read: {
    system: [
      ['Soc', 'Ladezustand', '%'],
      ['WorkParameterNumberOfModules', 'Anzahl der angeschlossenen Module', 'Module'],
      ['ChargeMaxCurrent', 'Errechnete maximale Beladung', 'A'],
      ['DischargeMaxCurrent', 'Errechnete maximale Entladung', 'A'],
    ],
    cellVoltages: [
      ['Voltage', 'Gesamtspannung', 'mV'],
      ['Cluster1MinCellVoltage', 'Minimale Zellspannung(Entsprechende ID)', 'mV', ['Cluster1MinCellVoltageId', '- id']],
      ['Cluster1MaxCellVoltage', 'Maximale Zellspannung(Entsprechende ID)', 'mV', ['Cluster1MaxCellVoltageId', '- id']],
      [
        'StopParameterCellUnderVoltageProtection',
        'Untere Zuschaltspannung Protection(Recover)',
        'mV',
        ['StopParameterCellUnderVoltageRecover', 'mV'],
      ],
      [
        'StopParameterCellOverVoltageProtection',
        'Obere Abschaltspannung Protection(Recover)',
        'mV',
        ['StopParameterCellOverVoltageRecover', 'mV'],
      ],
      [
        'StopParameterCellVoltageDifferenceProtection',
        'Maximale Zellspannungsdifferenz Protection(Recover)',
        'mV',
        ['StopParameterCellVoltageDifferenceProtectionRecover', 'mV'],
      ],
    ],
    cellTemperatures: [
      ['MinCellTemperature', 'Minimale Zelltemperatur(Entsprechende ID)', '°C', ['Cluster1MinCellTemperatureId', '- id']],
      ['MaxCellTemperature', 'Maximale Zelltemperatur(Entsprechende ID)', '°C', ['Cluster1MaxCellTemperatureId', '- id']],
      [
        'StopParameterCellUnderTemperatureProtection',
        'Untere Zuschalttemperatur Protection(Recover)',
        '°C',
        ['StopParameterCellUnderTemperatureRecover', '°C'],
      ],
      [
        'StopParameterCellOverTemperatureProtection',
        'Obere Abschalttemperatur Protection(Recover)',
        '°C',
        ['StopParameterCellOverTemperatureRecover', '°C'],
      ],
      [
        'StopParameterCellTemperatureDifferenceProtection',
        'Maximale Zelltemperatursdifferenz Protection(Recover)',
        '°C',
        ['StopParameterCellTemperatureDifferenceProtectionRecover', '°C'],
      ],
    ],
    insulation: [
      ['WarnParameterInsulationAlarm', 'Isolationsüberwachung Lvl. 1 Protection(Recover)', '', ['WarnParameterInsulationAlarmRecover']],
      [
        'StopParameterInsulationProtection',
        'Isolationsüberwachung Lvl. 2 Protection(Recover)',
        '',
        ['StopParameterInsulationProtectionRecover'],
      ],
    ],
  },
  chart: [
    ['Cluster1MinCellVoltage', 'Minimale Zellspannung', LOWEST],
    ['Cluster1MaxCellVoltage', 'Maximale Zellspannung', HIGHEST],
    ['StopParameterCellUnderVoltageRecover', 'Untere Zuschaltspannungen Lvl. 2 (Recover)', RECOVER],
    ['StopParameterCellUnderVoltageProtection', 'Untere Zuschaltspannungen Lvl. 2 (Protection)', PROTECTION],
    ['StopParameterCellOverVoltageRecover', 'Obere Abschaltspannungen Lvl. 2 (Recover)', RECOVER],
    ['StopParameterCellOverVoltageProtection', 'Obere Abschaltspannungen Lvl. 2 (Protection)', PROTECTION],
  ],
};
