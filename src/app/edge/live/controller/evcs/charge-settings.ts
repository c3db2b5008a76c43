import type { ControlRules, SettingsForm } from '@shared/components/modal/settings-form';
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

const FIRST_ENERGY_LIMIT_KWH = 20;
/** The least with which a car charges: 6 A at 230 V, rounded up. */
const LEAST_POWER_PER_PHASE = 1400;

const ON_SCREEN = { toWire: () => undefined };
const IN_MODE = { reliesOn: ['chargeMode', 'enabledCharging'] };

export const CHARGE_CONTROLS: ControlRules = {
  chargeMode: {
    reliesOn: ['enabledCharging'],
    toField: ({ enabledCharging, chargeMode }) => (enabledCharging === false ? 'OFF' : chargeMode),
    toWire: chargeMode => (chargeMode === 'OFF' ? undefined : chargeMode),
  },
  energyLimit: { ...ON_SCREEN, toField: ({ energySessionLimit }) => Number(energySessionLimit) > 0 },
  minGuarantee: { ...ON_SCREEN, toField: ({ defaultChargeMinPower }) => Number(defaultChargeMinPower) > 0 },
  defaultChargeMinPower: { reliesOn: [...IN_MODE.reliesOn, 'minGuarantee'] },
  forceChargeMinPower: IN_MODE,
  priority: IN_MODE,
  energySessionLimit: { reliesOn: [...IN_MODE.reliesOn, 'energyLimit', 'energySessionLimitKwh'] },
  energySessionLimitKwh: {
    ...ON_SCREEN,
    toField: ({ energySessionLimit }) => Math.round(Number(energySessionLimit ?? 0) / 1000),
  },
  enabledCharging: { toField: ({ enabledCharging }) => enabledCharging !== false },
};

/** What follows when the user has moved a control. */
function consequencesOf(moved: Name, settings: ChargeSettings, range: ChargeRange): ChargeSettings {
  switch (moved) {
    case 'chargeMode':
      return {
        enabledCharging: settings.chargeMode !== 'OFF',
        // With a stored 0 it would charge with nothing.
        ...(settings.chargeMode === 'FORCE_CHARGE' &&
          !settings.forceChargeMinPower &&
          range.least > 0 && { forceChargeMinPower: range.least / range.phases }),
      };
    case 'minGuarantee':
      return {
        defaultChargeMinPower: settings.minGuarantee
          ? powerOnSlider(Math.max(LEAST_POWER_PER_PHASE * range.phases, range.least), range)
          : 0,
      };
    case 'energyLimit':
      // The slider goes along, and takes the property with it.
      if (!settings.energyLimit) {
        return { energySessionLimitKwh: 0 };
      }
      return settings.energySessionLimit ? {} : { energySessionLimitKwh: FIRST_ENERGY_LIMIT_KWH };
    case 'energySessionLimitKwh':
      return { energySessionLimit: settings.energySessionLimitKwh! * 1000 };
    default:
      return {};
  }
}

/** Lets each control that the user moves take along what follows from it. */
export function followMoves(form: SettingsForm, range: () => ChargeRange): void {
  for (const [name, control] of Object.entries(form.group.controls)) {
    control.valueChanges.subscribe(() => {
      const consequences = consequencesOf(name as Name, form.group.getRawValue(), range());
      Object.entries(consequences).forEach(([other, value]) => form.change(other, value));
    });
  }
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
