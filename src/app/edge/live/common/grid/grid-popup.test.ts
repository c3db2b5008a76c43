/*
 * Renders the view that generateView returns into plain strings and compares them with what a user
 * would read. A site is made up from a few components, the channel values come from a plain
 * record, and show runs each line's own name, filter and converter on them. The cases differ in
 * the number of meters, since that decides which lines there are.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import type { ViewLine } from '@shared/components/modal/view-lines';
import type { ChannelValue } from '@shared/type/channel-value';
import { Role } from '@shared/type/role';
import { generateView } from './grid-popup';

type Components = Parameters<typeof createConfig>[0];

/**
 * Gives back the last part of a key, so General.gridSellAdvanced reads as gridSellAdvanced in the
 * expected lines.
 */
const translate = { instant: (key: string) => key.split('.').at(-1)! };
const METER = 'Meter.Socomec.Threephase';
const LIMITER = 'Controller.Ess.Limiter14a';

/** What the user reads, without separators and notes. */
function show(components: Components, values: Record<string, ChannelValue>, role = Role.OWNER): string[] {
  const textOf = (line: ViewLine): string | null => {
    switch (line.type) {
      case 'channel-line': {
        const value = values[line.channel];
        const name = typeof line.name === 'function' ? line.name(value) : line.name;
        // A line without a filter yields undefined here and stays; an explicit false drops it.
        return line.filter?.(value) === false ? null : `${name} ${line.converter!(value)}`;
      }
      case 'children-line': {
        const { channel, above, converter } = line.name as Extract<typeof line.name, { channel: unknown }>;
        const items = line.children.map(item => item.converter!(values[item.channel]));
        // The name of a phase depends on two values, its own and that of the meter above it.
        return [converter(values[channel.toString()], values[above!.toString()]), ...items].join(' ');
      }
      case 'value-from-channels-line': {
        const value = line.value({ allComponents: values });
        return `${line.name} ${typeof value === 'string' ? value : translate.instant(value.text)}`;
      }
      // Separators and the note on phases have no value to compare and are left out.
      default:
        return null;
    }
  };
  const { lines } = generateView(createConfig(components), role, translate);
  return lines.map(textOf).filter(text => text !== null);
}

// The sum of 999 W must not appear, since a single meter's own channel replaces it. With the meter
// at -300 W, L1 at -400 W goes the same way and keeps its plain name, while L2 at 100 W goes
// against it and says so.
test('at one meter an installer reads its own power, voltages and currents', () => {
  const values = {
    '_sum/GridMode': 1,
    '_sum/GridActivePower': 999,
    'meter0/ActivePower': -300,
    'meter0/ActivePowerL1': -400,
    'meter0/VoltageL1': 230_100,
    'meter0/CurrentL1': -1740,
    'meter0/ActivePowerL2': 100,
  };
  expect(show({ meter0: [METER, { type: 'GRID' }] }, values, Role.INSTALLER)).toEqual([
    'gridSellAdvanced 300 W',
    'gridBuyAdvanced 0 W',
    'phase L1 230 V 1,7 A 400 W',
    'phase L2 gridBuyAdvanced - - 100 W',
    'phase L3 - - -',
  ]);
  // At 0 W the meter has no direction to share, so both phases name theirs. The slice skips the
  // two power lines.
  expect(show({ meter0: [METER, { type: 'GRID' }] }, { ...values, 'meter0/ActivePower': 0 }).slice(2, 4)).toEqual([
    'phase L1 gridSellAdvanced 400 W',
    'phase L2 gridBuyAdvanced 100 W',
  ]);
});

// With two meters the upper lines read the sum, 500 W bought, and each meter gets a line of its
// own. A meter that is switched off is listed all the same.
test('two meters stand below their sum, each with its direction, and the grid operator has his line', () => {
  const values = {
    '_sum/GridMode': 1,
    'ctrlEssLimiter14a0/RestrictionMode': 1,
    '_sum/GridActivePower': 500,
    'meter0/ActivePower': 700,
    'meter1/ActivePower': -200,
  };
  const meters = { meter0: [METER, { type: 'GRID' }], meter1: [METER, { type: 'GRID', enabled: false }] } satisfies Components;
  expect(show({ ...meters, ctrlEssLimiter14a0: [LIMITER] }, values)).toEqual([
    'state RESTRICTION',
    'gridSellAdvanced 0 W',
    'gridBuyAdvanced 500 W',
    'My meter0 gridBuyAdvanced 700 W',
    ...['phase L1 -', 'phase L2 -', 'phase L3 -'],
    'My meter1 gridSellAdvanced 200 W',
    ...['phase L1 -', 'phase L2 -', 'phase L3 -'],
  ]);
});

// The trailing space is the hidden value: the line consists of its name alone.
test('off grid and without a meter, the outage is all there is to tell', () => {
  expect(show({ ess0: ['Ess.Rack'] }, { '_sum/GridMode': 2 })).toEqual(['offGrid ']);
});
