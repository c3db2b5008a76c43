import '@angular/compiler';
import { expect, test } from 'vitest';
import { createFormGroup, SettingsForm } from '@shared/components/modal/settings-form';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { CHARGE_CONTROLS, type ChargeProperties, followMoves, powerOnSlider, raisedForcePower } from './charge-settings';

/**
 * Charging is on, with no guarantee and no energy limit, so whatever a case sends stems from its
 * moves or from the properties it overrides.
 */
const STORED = {
  chargeMode: 'EXCESS_POWER',
  enabledCharging: true,
  forceChargeMinPower: 2300,
  defaultChargeMinPower: 0,
  priority: 'CAR',
  energySessionLimit: 0,
};

/**
 * Least is 1400 W on each of 3 phases; most lies on a slider step of 100 W.
 */
const RANGE = { phases: 3, least: 4200, most: 11_000 };

/**
 * Moves are followed from the start, as in the popup. The returned apply gives the sent properties
 * as one string, in the order in which the form sends them, so a case checks the order too.
 */
function open(stored: ChargeProperties = {}, range = {}) {
  const form = new SettingsForm(createFormGroup(CHARGE_CONTROLS), CHARGE_CONTROLS, { ...STORED, ...stored });
  followMoves(form, () => ({ ...RANGE, ...range }));
  const apply = async (answer: boolean | Promise<boolean> = true) => {
    // Stays empty if the form never calls the write function, which then gives an empty string.
    let sent: Property[] = [];
    await form.write(async changes => (sent = changes), { report: async () => answer } as unknown as ChangeReporter);
    return sent.map(({ name, value }) => `${name}=${value}`).join(' ');
  };
  return { form, apply };
}

// Some numbers traced: a stored force power of 0 becomes 4200 / 3 = 1400 per phase. A guarantee
// starts at the greater of 3 × 1400 and the station's least, then is capped: 4200 becomes 3700.
// Taking the energy limit away sets 7000 Wh to 0, so putting it back starts at 20 kWh, not at the
// former 7.
test.each<{ stored?: ChargeProperties; range?: object; moves: [string, unknown][]; sent: string }>([
  { moves: [['chargeMode', 'OFF']], sent: 'enabledCharging=false' },
  { moves: [['chargeMode', 'FORCE_CHARGE']], sent: 'chargeMode=FORCE_CHARGE enabledCharging=true' }, // somebody may have switched it off
  {
    moves: [
      ['chargeMode', 'FORCE_CHARGE'],
      ['chargeMode', 'OFF'],
    ],
    sent: 'enabledCharging=false',
  },
  { stored: { enabledCharging: false }, moves: [['chargeMode', 'EXCESS_POWER']], sent: 'chargeMode=EXCESS_POWER enabledCharging=true' },
  {
    stored: { forceChargeMinPower: 0 },
    moves: [['chargeMode', 'FORCE_CHARGE']],
    sent: 'chargeMode=FORCE_CHARGE forceChargeMinPower=1400 enabledCharging=true',
  },
  { range: { phases: 1, least: 1400 }, moves: [['minGuarantee', true]], sent: 'defaultChargeMinPower=1400' },
  { range: { least: 6900 }, moves: [['minGuarantee', true]], sent: 'defaultChargeMinPower=6900' }, // a car that needs more current
  { range: { least: 1400, most: 3700 }, moves: [['minGuarantee', true]], sent: 'defaultChargeMinPower=3700' }, // it tells more phases than it has power for
  { stored: { defaultChargeMinPower: 5000 }, moves: [['minGuarantee', false]], sent: 'defaultChargeMinPower=0' },
  {
    moves: [
      ['energyLimit', true],
      ['energySessionLimitKwh', 30],
    ],
    sent: 'energySessionLimit=30000',
  },
  {
    stored: { energySessionLimit: 7000 },
    moves: [
      ['energyLimit', false],
      ['energyLimit', true],
    ],
    sent: 'energySessionLimit=20000',
  },
  {
    moves: [
      ['energyLimit', true],
      ['priority', 'STORAGE'],
      ['minGuarantee', true],
      ['chargeMode', 'FORCE_CHARGE'],
    ],
    sent: 'chargeMode=FORCE_CHARGE defaultChargeMinPower=4200 priority=STORAGE energySessionLimit=20000 enabledCharging=true',
  },
])('$moves send $sent, and a refusal takes all of it back', async ({ stored, range, moves, sent }) => {
  const { form, apply } = open(stored, range);
  const before = form.values();
  moves.forEach(([name, value]) => form.change(name, value));
  expect(await apply(false)).toBe(sent);
  // A refusal has to restore the controls that were taken along as well, not just the one that was
  // moved.
  expect([form.values(), form.isDirty()]).toEqual([before, false]);
});

// Starts from a station that is switched off, so enabledCharging=true has to be part of the second
// write.
test('a mode that is chosen while a refusal is on its way still switches the charging on', async () => {
  const { form, apply } = open({ enabledCharging: false });
  form.change('chargeMode', 'FORCE_CHARGE');
  // Not awaited yet: the next change must fall between the sending and the refusal.
  const refused = apply(false);
  form.change('chargeMode', 'EXCESS_POWER');
  await refused;
  expect(await apply()).toBe('chargeMode=EXCESS_POWER enabledCharging=true');
});

// 10 A at 230 V are 2300 W. A power that is already there gives null, and so does the usual
// current, whatever the power.
test.each([
  { current: 10_000, power: 1400, raised: 2300 },
  { current: 10_000, power: 2300, raised: null },
  { current: 6000, power: 1400, raised: null },
])('a least current of $current mA raises $power W to $raised', ({ current, power, raised }) => {
  expect(raisedForcePower(current, power)).toBe(raised);
});

// 11 040 would round up to 11 100 and is capped at 11 000. Dividing 7400 by three phases and
// multiplying again must not end a step higher.
test.each([
  { power: 11_040, shown: 11_000 },
  { power: 4140, shown: 4200 },
  { power: (7400 / 3) * 3, shown: 7400 },
  { power: 0, shown: 0 },
])('$power W are told as the slider stands for them, $shown W', ({ power, shown }) => {
  expect(powerOnSlider(power, RANGE)).toBe(shown);
});
