/*
 * Describes which serial numbers the installer enters for each Maxil battery, and how many strings
 * or towers and modules it may have. The Maxil 30 and 50 share one builder for strings and differ
 * in system parts, limits and keys, while the Maxil 92 is described by towers. In both shapes
 * index 0 carries the parts that exist once per system, and later indexes get only their own
 * boxes. Texts are translated when a description is built, so it holds for one language.
 */
import { environment } from '@environments/environment';
import { Category, toTranslatedString } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { store } from '../../store';
import { type Battery, bmsBox, BOX, EMS_BOX, inverter, type Part, placeholder, type Plate, SERIAL_NUMBERS, TOWER_MODULE } from '../battery';

const TIMEOUT_MS = 5000;

const BMS_BOX: Plate = { placeholder: placeholder(10), validator: 'maxilBmsBoxSerialNumber', inputmode: 'numeric' };
/**
 * Starts from the plate shared with the submasters. Its begin lies past the nine characters of the
 * prefix, so it must be kept by hand, unlike the inverter's below.
 */
const BMS_MASTER: Part = {
  ...BMS_BOX,
  key: 'bmsBoxMaster',
  label: 'BMS Box Master',
  prefix: 'WSDEM3822',
  channel: 'battery0/MasterSerialNumber',
  begin: 14,
};

/**
 * Binds the translation to the serial number texts, so callers pass just the last part of a key.
 */
function textsOf(translate: Translate): (name: string, params?: Record<string, unknown>) => string {
  return (name, params) => translate.instant(`${SERIAL_NUMBERS}.${name}`, params);
}

/** What the batteries of the Maxil 30 and 50 share: strings, of which the first has the master of the battery management. */
function strings(translate: Translate, max: number, systemParts: Part[], submasterKey: string): Omit<Battery, 'modules'> {
  const text = textsOf(translate);
  return {
    // Strings count from 0. With two strings, string 0 gets the system parts and the master, and
    // string 1 gets a submaster whose key ends in 1. The index keeps the submaster keys distinct.
    fixedParts: string =>
      string === 0
        ? [...systemParts, BMS_MASTER]
        : [{ ...BMS_BOX, key: `${submasterKey}${string}`, label: 'BMS Box Submaster', prefix: 'WSDESM3822' }],
    module: {
      prefix: 'WSDE...',
      placeholder: placeholder(8),
      validator: 'maxilBatteryModuleSerialNumber',
      inputmode: 'numeric',
      begin: -8,
      description: text('BATTERY_MODULE_DESCRIPTION'),
    },
    // A single string is titled as the system's components. With more, the number shown is one
    // higher than the index, so string 0 appears as 1.
    title: (string, count) => (count === 1 ? text('BESS_COMPONENTS') : text('BATTERY_STRING', { stringNumber: string + 1 })),
    lotCategory: `${SERIAL_NUMBERS}.BATTERY_STRING`,
    timeoutMs: TIMEOUT_MS,
    towers: { label: text('NUMBER_OF_STRINGS'), description: text('MINIMUM_AND_MAXIMUM_STRINGS', { min: 1, max }), min: 1, max },
  };
}

/**
 * Takes the EMS box without a key because the key is set here, the same for both Maxil 30
 * variants.
 */
function maxil30Battery(translate: Translate, emsBox: Omit<Part, 'key'>): Battery {
  const text = textsOf(translate);
  // Feeds both the description and the actual limits, so the text can't disagree with them.
  const limits = { min: 9, max: 17 };
  const prefix = 'PWS00';
  // Begin follows from the prefix: "PWS00" has five characters, so it is 5 and changes along with
  // the prefix.
  const sinexcel = inverter(translate, {
    prefix,
    placeholder: placeholder(10),
    validator: 'maxil30BatteryInverterSerialNumber',
    channel: 'batteryInverter0/SerialNumber',
    begin: prefix.length,
  });
  return {
    ...strings(translate, 2, [sinexcel, { ...emsBox, key: 'emsbox' }], 'bmsBoxSubMaster'),
    modules: {
      label: text('NUMBER_OF_MODULES_PER_STRINGS'),
      description: text('MINIMUM_AND_MAXIMUM_MODULES_PER_STRINGS', limits),
      ...limits,
    },
  };
}

export function connectionBoxBattery(translate: Translate): Battery {
  const label = textsOf(translate)('EMS_BOX_CONNECTION_BOX_MAXIL30', { edgeShortName: environment.edgeShortName });
  return maxil30Battery(translate, { ...EMS_BOX, label });
}

export function gridDisconnectionBattery(translate: Translate): Battery {
  const label = textsOf(translate)('EMS_BOX_GRID_CONNECTION_POINT_MAXIL30');
  return maxil30Battery(translate, {
    label,
    placeholder: placeholder(4),
    validator: 'emsBoxNetztrennstelleSerialNumber',
    inputmode: 'numeric',
  });
}

export function maxil50Battery(translate: Translate): Battery {
  const text = textsOf(translate);
  // Used for the text and for the limit alike. No minimum is given here, unlike for the Maxil 30.
  const max = 20;
  const systemParts = [
    inverter(translate, { prefix: '50.0TL01S', placeholder: placeholder(6), validator: 'maxil50BatteryInverterSerialNumber' }),
    { ...EMS_BOX, key: 'emsBox', label: text('EMS_BOX_MAXIL', { edgeShortname: environment.edgeShortName }) },
  ];
  return {
    ...strings(translate, 4, systemParts, 'bmsBoxSubmaster'),
    modules: {
      label: text('NUMBER_OF_MODULES_PER_STRINGS'),
      description: text('MODULES_PER_STRINGS_DESCRIPTION', { number: max }),
      max,
      isFromSite: true,
    },
  };
}

export function maxil92Battery(translate: Translate): Battery {
  const text = textsOf(translate);
  // The preset is read from the store when the description is built; a serial number stored later
  // shows up only in a new description.
  const systemParts: Part[] = [
    inverter(translate, { placeholder: placeholder(16), channel: 'batteryInverter0/S1Sn' }),
    { ...BOX, key: 'parallelBox', label: 'Parallel Box', prefix: 'KMP' },
    {
      ...EMS_BOX,
      key: 'emsBox',
      label: toTranslatedString(Category.EMS_BOX_LABEL_BRANA, translate)!,
      preset: store.read('emsBoxSerialNumber'),
    },
  ];
  const extensionBox: Part = { ...BOX, key: 'extensionBox', label: 'Extension Box', prefix: 'KEE' };
  return {
    // With three towers, tower 0 gets inverter, parallel box, EMS box and BMS box, while towers 1
    // and 2 each get an extension box and a BMS box.
    fixedParts: tower => [...(tower === 0 ? systemParts : [extensionBox]), bmsBox(tower, translate)],
    module: TOWER_MODULE,
    title: tower => text('BATTERY_TOWER', { number: tower + 1 }),
    lotCategory: `${SERIAL_NUMBERS}.BATTERY_TOWER`,
    timeoutMs: TIMEOUT_MS,
    towers: { label: text('NUMBER_OF_TOWERS'), min: 2, max: 5 },
    modules: { label: text('NUMBER_OF_MODULES_PER_TOWER'), min: 15, max: 15 },
  };
}
