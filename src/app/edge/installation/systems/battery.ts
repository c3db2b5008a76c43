import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Translate } from '@shared/type/translate';
import { numberField } from '../fields';

export const SERIAL_NUMBERS = 'INSTALLATION.PROTOCOL_SERIAL_NUMBERS';

/** How a serial number looks on its type plate. */
export interface Plate {
  /** The beginning that all plates of a kind share. It is shown and recorded, but not typed. */
  readonly prefix?: string;
  readonly placeholder: string;
  readonly validator?: string;
  readonly description?: string;
  /** For digits alone. */
  readonly inputmode?: 'numeric';
  /** Where the typed part begins in what the site tells; below zero, counted from its end. */
  readonly begin?: number;
}

/** Something with a serial number. */
export interface Part extends Plate {
  readonly key: string;
  readonly label: string;
  /** Where the site tells the number. */
  readonly channel?: string;
  readonly preset?: string | null;
}

/** A system's battery as the protocol records it: towers (a Maxil 30 or 50 calls them strings) of modules and some fixed parts. */
export interface Battery {
  /** The parts of a tower beside its modules; the first tower also stands for the inverter and the boxes of the system. */
  fixedParts(tower: number): Part[];
  readonly module: Plate;
  /** The heading of a tower's form. */
  title(tower: number, towers: number): string;
  /** The key of the text under which the protocol lists a tower. */
  readonly lotCategory: string;
  /** How long the site may take to tell the serial numbers. */
  readonly timeoutMs: number;
  readonly towers: Count;
  readonly modules: Count;
}

export interface Count {
  readonly label: string;
  readonly description?: string;
  readonly min?: number;
  readonly max: number;
  /** There are at least as many as the site has found. */
  readonly isFromSite?: boolean;
}

export const placeholder = (length: number): string => 'x'.repeat(length);

export const BOX: Plate = { placeholder: placeholder(9), validator: 'boxSerialNumber', inputmode: 'numeric' };
export const EMS_BOX: Plate = { placeholder: placeholder(12), validator: 'emsBoxSerialNumber' };
/** The towers of the Brana and of the Maxil 92 are of one make. */
export const TOWER_MODULE: Plate = { placeholder: placeholder(24), validator: 'batteryAndBmsBoxSerialNumber' };

export function bmsBox(tower: number, translate: Translate): Part {
  return {
    ...TOWER_MODULE,
    key: 'bmsBox',
    label: translate.instant(`${SERIAL_NUMBERS}.BMS_BOX`),
    channel: `battery0/Tower${tower}BmsSerialNumber`,
  };
}

export function inverter(translate: Translate, plate: Omit<Part, 'key' | 'label'>): Part {
  return { ...plate, key: 'batteryInverter', label: translate.instant(`${SERIAL_NUMBERS}.INVERTER`) };
}

/** In the order of the form, which is also that of the protocol. */
export function partsOf(battery: Battery, tower: number, modules: number, translate: Translate): Part[] {
  return [
    ...battery.fixedParts(tower),
    ...Array.from({ length: modules }, (_, module) => ({
      ...battery.module,
      key: `module${module}`,
      label: `${translate.instant(`${SERIAL_NUMBERS}.BATTERY_MODULE`)}${module + 1}`,
      channel: `battery0/Tower${tower}Module${module}SerialNumber`,
    })),
  ];
}

export function toSerialNumberField({
  key,
  label,
  prefix,
  placeholder,
  description,
  inputmode,
  validator,
  preset,
}: Part): FormlyFieldConfig {
  return {
    key,
    type: 'input',
    wrappers: ['input-serial-number'],
    props: { label, prefix, placeholder, description, inputmode, required: true },
    defaultValue: preset ?? undefined,
    validators: { validation: validator ? [validator] : [] },
  };
}

export function toCountField(key: string, { isFromSite, ...props }: Count, count: number, found: number): FormlyFieldConfig {
  const min = isFromSite ? Math.min(found, props.max) : props.min;
  return { ...numberField(key, { ...props, min, required: true }, 'onlyPositiveInteger'), defaultValue: count };
}
