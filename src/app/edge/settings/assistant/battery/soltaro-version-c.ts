/*
 * Holds the data of a Soltaro battery type whose cell thresholds come in two levels, each with
 * channels and registers of its own. The shape is that of every `Dashboard`: `write` feeds the
 * actions, `read` becomes rows through `readRows`, and `chart` becomes lines in the order given.
 * The names of the channels are the only link to the battery, and the parts repeat them, so
 * `Level1CellUnderVoltageProtection` has to be spelled alike in `write`, `read` and `chart`. The
 * German texts are shown as they stand and don't pass through the translation files.
 */
import { type Dashboard, HIGHEST, LOWEST, PROTECTION, RECOVER } from './dashboard';

/**
 * By the hints, level 1 comes first on either side. A falling cell meets 2800 mV before the 2700
 * of level 2, and a rising one 3650 before 3700. Each level recovers 50 mV back towards the normal
 * range: 2850 and 2750 below, 3600 and 3650 above. The levels are easily confused by register, as
 * 0x2046 is the under-voltage protection of level 1 and 0x2406 that of level 2. The chart has ten
 * lines, two measured and eight thresholds; both levels share the colours for recover and
 * protection, so only the labels tell them apart.
 */
export const SOLTARO_VERSION_C: Dashboard = {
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
        ['Level1CellUnderVoltageProtection', '0x2046', 'Minimale Zellspannung Lvl. 1 (Protection)', '2800', 'mV'],
        ['Level1CellUnderVoltageRecover', '0x2047', 'Minimale Zellspannung Lvl. 1 (Recover)', '2850', 'mV'],
        ['Level2CellUnderVoltageProtection', '0x2406', 'Minimale Zellspannung Lvl. 2 (Protection)', '2700', 'mV'],
        ['Level2CellUnderVoltageRecover', '0x2407', 'Minimale Zellspannung Lvl. 2 (Recover)', '2750', 'mV'],
        ['Level1CellOverVoltageProtection', '0x2040', 'Maximale Zellspannung Lvl. 1 (Protection)', '3650', 'mV'],
        ['Level1CellOverVoltageRecover', '0x2041', 'Maximale Zellspannung Lvl. 1 (Recover)', '3600', 'mV'],
        ['Level2CellOverVoltageProtection', '0x2400', 'Maximale Zellspannung Lvl. 2 (Protection)', '3700', 'mV'],
        ['Level2CellOverVoltageRecover', '0x2401', 'Maximale Zellspannung Lvl. 2 (Recover)', '3650', 'mV'],
        ['Level1CellVoltageDifferenceProtection', '0x2058', 'Maximale Zellspannungsdifferenz Lvl. 1 (Protection)', '500', 'mV'],
        ['Level1CellVoltageDifferenceProtectionRecover', '0x2059', 'Maximale Zellspannungsdifferenz Lvl. 1 (Recover)', '500', 'mV'],
        ['Level2CellVoltageDifferenceProtection', '0x2418', 'Maximale Zellspannungsdifferenz Lvl. 2 (Protection)', '1000', 'mV'],
        ['Level2CellVoltageDifferenceProtectionRecover', '0x2419', 'Maximale Zellspannungsdifferenz Lvl. 2 (Recover)', '1000', 'mV'],
      ],
    },
    {
      category: 'Gesamtsystem',
      channels: [
        ['SystemReset', '0x2004', 'BMS neustart', '1'],
        ['SetSoc', '0x20DF', 'Soc', '0 - 100', '%'],
        ['WorkParameterPcsCommunicationRate', '0x20C1', 'Anzahl der Module', ''],
        ['PreChargeControl', '0x2010', 'Precharge-Control', '1'],
        ['EmsCommunicationTimeout', '0x201C', 'Watchdog (EMS timeout protection)', '90', 'sec'],
        ['VoltageLowProtection', '0x201E', 'Abschaltspannung der Batterie', ''],
        [
          'EmsAddress',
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
        ['Level1InsulationProtection', '0x2056', 'Isolationsüberwachung deaktivieren (Warnung Lvl 2)', '0'],
        ['Level1InsulationProtectionRecover', '0x2057', 'Isolationsüberwachung deaktivieren (Warnung Lvl 1)', '0'],
        ['Level2InsulationProtection', '0x2416', 'Isolationsüberwachung deaktivieren (Stop Lvl 2)', '0'],
        ['Level2InsulationProtectionRecover', '0x2417', 'Isolationsüberwachung deaktivieren (Stop Lvl 1)', '0'],
      ],
    },
  ],
  read: {
    system: [
      ['Soc', 'Ladezustand', '%'],
      ['WorkParameterPcsCommunicationRate', 'Anzahl der angeschlossenen Module', 'Module'],
      ['ChargeMaxCurrent', 'Errechnete maximale Beladung', 'A'],
      ['DischargeMaxCurrent', 'Errechnete maximale Entladung', 'A'],
    ],
    cellVoltages: [
      ['Voltage', 'Gesamtspannung', 'mV'],
      ['Cluster1MinCellVoltage', 'Minimale Zellspannung(Entsprechende ID)', 'mV', ['Cluster1MinCellVoltageId', '- id']],
      ['MaxCellVoltage', 'Maximale Zellspannung(Entsprechende ID)', 'mV', ['Cluster1MaxCellVoltageId', '- id']],
      [
        'Level1CellUnderVoltageProtection',
        'Minimale Zellspannung Lvl. 1 Protection(Recover)',
        'mV',
        ['Level1CellUnderVoltageRecover', 'mV'],
      ],
      [
        'Level2CellUnderVoltageProtection',
        'Minimale Zellspannung Lvl. 2 Protection(Recover)',
        'mV',
        ['Level2CellUnderVoltageRecover', 'mV'],
      ],
      ['Level1CellOverVoltageProtection', 'Maximale Zellspannung Lvl. 1 Protection(Recover)', 'mV', ['Level1CellOverVoltageRecover', 'mV']],
      ['Level2CellOverVoltageProtection', 'Maximale Zellspannung Lvl. 2 Protection(Recover)', 'mV', ['Level2CellOverVoltageRecover', 'mV']],
      [
        'Level1CellVoltageDifferenceProtection',
        'Maximale Zellspannungsdifferenz Lvl. 1 Protection(Recover)',
        'mV',
        ['Level1CellVoltageDifferenceProtectionRecover', 'mV'],
      ],
      [
        'Level2CellVoltageDifferenceProtection',
        'Maximale Zellspannungsdifferenz Lvl. 2 Protection(Recover)',
        'mV',
        ['Level2CellVoltageDifferenceProtectionRecover', 'mV'],
      ],
    ],
    cellTemperatures: [
      ['MinCellTemperature', 'Minimale Zelltemperatur(Entsprechende ID)', '°C', ['Cluster1MinCellTemperatureId', '- id']],
      ['MaxCellTemperature', 'Maximale Zelltemperatur(Entsprechende ID)', '°C', ['Cluster1MaxCellTemperatureId', '- id']],
      [
        'Level1CellUnderTemperatureProtection',
        'Minimale Zelltemperatur Lvl. 1 Protection(Recover)',
        '°C',
        ['Level1CellUnderTemperatureRecover', '°C'],
      ],
      [
        'Level2CellUnderTemperatureProtection',
        'Minimale Zelltemperatur Lvl. 2 Protection(Recover)',
        '°C',
        ['Level2CellUnderTemperatureRecover', '°C'],
      ],
      [
        'Level1CellOverTemperatureProtection',
        'Maximale Zelltemperatur Lvl. 1 Protection(Recover)',
        '°C',
        ['Level1CellOverTemperatureRecover', '°C'],
      ],
      [
        'Level2CellOverTemperatureProtection',
        'Maximale Zelltemperatur Lvl. 2 Protection(Recover)',
        '°C',
        ['Level2CellOverTemperatureRecover', '°C'],
      ],
    ],
    insulation: [
      ['Level1InsulationProtection', 'Isolationsüberwachung Lvl. 1 Protection(Recover)', '', ['Level1InsulationProtectionRecover']],
      ['Level2InsulationProtection', 'Isolationsüberwachung Lvl. 2 Protection(Recover)', '', ['Level2InsulationProtectionRecover']],
    ],
  },
  chart: [
    ['Cluster1MinCellVoltage', 'Minimale Zellspannung', LOWEST],
    ['Cluster1MaxCellVoltage', 'Maximale Zellspannung', HIGHEST],
    ['Level1CellUnderVoltageRecover', 'Untere Zuschaltspannungen Lvl. 1 (Recover)', RECOVER],
    ['Level1CellUnderVoltageProtection', 'Untere Zuschaltspannungen Lvl. 1 (Protection)', PROTECTION],
    ['Level2CellUnderVoltageRecover', 'Untere Zuschaltspannungen Lvl. 2 (Recover)', RECOVER],
    ['Level2CellUnderVoltageProtection', 'Untere Zuschaltspannungen Lvl. 2 (Protection)', PROTECTION],
    ['Level1CellOverVoltageRecover', 'Obere Abschaltspannungen Lvl. 1 (Recover)', RECOVER],
    ['Level1CellOverVoltageProtection', 'Obere Abschaltspannungen Lvl. 1 (Protection)', PROTECTION],
    ['Level2CellOverVoltageRecover', 'Obere Abschaltspannungen Lvl. 2 (Recover)', RECOVER],
    ['Level2CellOverVoltageProtection', 'Obere Abschaltspannungen Lvl. 2 (Protection)', PROTECTION],
  ],
};
