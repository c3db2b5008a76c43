/*
 * Describes the battery of one home storage model: how many towers and modules it may have, and
 * which parts with serial numbers belong to each tower. Fixed parts are given per tower, counted
 * from 0, and partsOf adds the modules behind them.
 */
import { toTranslatedString } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { store } from '../../store';
import { type Battery, bmsBox, BOX, EMS_BOX, inverter, type Part, placeholder, SERIAL_NUMBERS, TOWER_MODULE } from '../battery';
import type { BranaFacts } from './brana-facts';

const PARALLEL_BOX: Part = { ...BOX, key: 'parallelBox', label: 'Parallel Box', prefix: 'KBP' };
const EXTENSION_BOX: Part = { ...BOX, key: 'extensionBox', label: 'Extension Box', prefix: 'KBE' };

export function branaBattery({ maxTowers, modulesPerTower, emsBoxLabel }: BranaFacts, translate: Translate): Battery {
  const text = (name: string, params?: Record<string, unknown>) => translate.instant(`${SERIAL_NUMBERS}.${name}`, params);
  // The number of the EMS box is read from the store when the battery is built; where none is
  // stored, the field has no default.
  const systemParts: Part[] = [
    inverter(translate, {
      placeholder: placeholder(16),
      validator: 'batteryInverterSerialNumber',
      channel: 'batteryInverter0/SerialNumber',
    }),
    { ...EMS_BOX, key: 'emsBox', label: toTranslatedString(emsBoxLabel, translate)!, preset: store.read('emsBoxSerialNumber') },
  ];
  return {
    // Tower 0 carries the system's own parts, tower 1 the parallel box and each further one an
    // extension box, with a BMS box at the end. Three towers thus give inverter, EMS box, BMS box;
    // parallel box, BMS box; extension box, BMS box.
    fixedParts: tower => [...(tower === 0 ? systemParts : [tower === 1 ? PARALLEL_BOX : EXTENSION_BOX]), bmsBox(tower, translate)],
    module: TOWER_MODULE,
    // The forms count the towers that were added to the first.
    title: tower => (tower === 0 ? text('BESS_COMPONENTS') : text('BATTERY_TOWER', { number: tower })),
    lotCategory: `${SERIAL_NUMBERS}.BATTERY_TOWER`,
    timeoutMs: 12_000,
    towers: { label: text('NUMBER_OF_TOWERS'), min: 1, max: maxTowers },
    modules: { label: text('NUMBER_OF_MODULES_PER_TOWER'), ...modulesPerTower },
  };
}
