import { FormControl, FormGroup } from '@angular/forms';
import type { Value } from '@shared/type/value';

/** What a surplus charges first. The property holds the name. */
export enum Prioritization {
  CAR,
  STORAGE,
}

/** The properties of a charging controller. */
export interface ChargeProperties {
  readonly chargeMode?: string;
  readonly enabledCharging?: boolean;
  /** W on each phase. */
  readonly forceChargeMinPower?: number;
  /** W on all phases together; 0 guarantees nothing. */
  readonly defaultChargeMinPower?: number;
  readonly priority?: string;
  /** Wh; 0 is no limit. */
  readonly energySessionLimit?: number;
}

/** What the popup lets the user set: the properties, a mode "OFF", and three controls that only move others. */
export interface ChargeSettings extends ChargeProperties {
  readonly energyLimit?: boolean;
  readonly minGuarantee?: boolean;
  readonly energySessionLimitKwh?: number;
}

/** What a station can do, in W on all phases together. Unknown powers are 0. */
export interface ChargeRange {
  readonly phases: number;
  readonly least: number;
  readonly most: number;
}

type Name = keyof ChargeSettings;

const FIRST_ENERGY_LIMIT_WH = 20_000;
/** The least with which a car charges: 6 A at 230 V, rounded up. */
const LEAST_POWER_PER_PHASE = 1400;

/** In the order in which they are written. */
export function toSettings(properties: ChargeProperties): ChargeSettings {
  const { chargeMode, enabledCharging, defaultChargeMinPower, forceChargeMinPower, priority, energySessionLimit } = properties;
  return {
    chargeMode: enabledCharging === false ? 'OFF' : chargeMode,
    energyLimit: (energySessionLimit ?? 0) > 0,
    minGuarantee: (defaultChargeMinPower ?? 0) > 0,
    defaultChargeMinPower,
    forceChargeMinPower,
    priority,
    energySessionLimit,
    energySessionLimitKwh: Math.round((energySessionLimit ?? 0) / 1000),
    enabledCharging: false,
  };
}

/** The properties that follow when the user has moved a control. */
export function consequencesOf(moved: Name, settings: ChargeSettings, { phases, least }: ChargeRange): ChargeProperties {
  switch (moved) {
    case 'chargeMode':
      return { enabledCharging: settings.chargeMode !== 'OFF' };
    case 'minGuarantee':
      return { defaultChargeMinPower: settings.minGuarantee ? Math.max(LEAST_POWER_PER_PHASE * phases, least) : 0 };
    case 'energyLimit':
      if (!settings.energyLimit) {
        return { energySessionLimit: 0 };
      }
      return settings.energySessionLimit ? {} : { energySessionLimit: FIRST_ENERGY_LIMIT_WH };
    case 'energySessionLimitKwh':
      return { energySessionLimit: settings.energySessionLimitKwh! * 1000 };
    default:
      return {};
  }
}

/** What the site must never hear of. */
export function isHeldBack(name: Name, settings: ChargeSettings): boolean {
  return name === 'chargeMode' ? settings.chargeMode === 'OFF' : ['energyLimit', 'minGuarantee', 'energySessionLimitKwh'].includes(name);
}

/** A form in which exactly those controls count as changed that are to be written. */
export function createChargeForm(properties: ChargeProperties, range: () => ChargeRange): FormGroup {
  const form: FormGroup = new FormGroup({});
  for (const [name, start] of Object.entries(toSettings(properties)) as [Name, unknown][]) {
    const control = new FormControl(start);
    form.addControl(name, control);
    control.valueChanges.subscribe(() => {
      const settings: ChargeSettings = form.getRawValue();
      for (const [other, value] of Object.entries(consequencesOf(name, settings, range()))) {
        form.controls[other].markAsDirty();
        form.controls[other].setValue(value);
      }
      // Last: a form that is unchanged for a moment takes its values for those of the site.
      if (isHeldBack(name, settings)) {
        control.markAsPristine();
      }
    });
  }
  return form;
}

/** To the next 100 W, the step of the sliders. */
export function roundUp(power: Value): number {
  return Math.ceil((power ?? 0) / 100) * 100;
}

/** mA. One car charges badly with the usual least current. */
export const LEAST_CURRENT = { usual: 6000, zoe: 10_000 };

/** As a slider stands for it: in its steps, and no more than the station can do. */
export function powerOnSlider(power: Value, { most }: ChargeRange): number {
  return Math.min(roundUp(power), most || Infinity);
}

/** The force-charge power per phase that the station's least current demands, if the controller's is below it. */
export function raisedForcePower(minHwCurrent: unknown, forceChargeMinPower: Value): number | null {
  const least = (LEAST_CURRENT.zoe / 1000) * 230;
  return minHwCurrent === LEAST_CURRENT.zoe && forceChargeMinPower != null && forceChargeMinPower < least ? least : null;
}
