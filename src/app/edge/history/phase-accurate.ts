/*
 * Turns the description of one component into a chart of its total and, where given, its three
 * phases. detailChart returns the function that yields the definition; getPhaseInputs names the
 * channels to query, and getPhaseValues reads their series back. These two are tied by names
 * alone: a series is found under the address it was queried by, so both must build that address in
 * the same way.
 */
import type { ChannelData, ChartInput, DisplayValue, Series } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { DefineChart } from '@shared/components/chart/history-chart';
import { ENERGY_AXIS } from '@shared/components/chart/plot';
import { THREE_PHASE } from '@shared/edge/phase';
import type { Digits } from '@shared/format/format-number';
import { PeriodString } from '@shared/type/period';
import type { Translate } from '@shared/type/translate';
import { addSafely, divideSafely } from '@shared/utils/arithmetic';

/** For what has no energy, and so no bars for longer periods. */
export const DAY_OR_WEEK = [PeriodString.DAY, PeriodString.WEEK];

/** The addresses without "L1" at their end. */
export interface Phases {
  /**
   * The phase is appended as it is: 'meter0/ActivePower' becomes 'meter0/ActivePowerL1'.
   */
  readonly power: string;
  readonly energy?: string;
  /** Power on the DC side, of which each phase gets a third. */
  readonly dcPower?: string;
}

/** What the chart about one component shows. */
export interface Detail {
  readonly name: string;
  readonly color: string;
  readonly power: string;
  readonly energy?: string;
  readonly phases?: Phases;
  readonly formatNumber?: Digits;
}

/** "Roof - phase-accurate" */
export function phaseAccurateTitle(translate: Translate, name: string, ...more: string[]): string {
  return [name, translate.instant('Edge.History.PHASE_ACCURATE'), ...more].join(' - ');
}

export function detailChart({ name, color, power, energy, phases, formatNumber = '1.1-2' }: Detail): DefineChart {
  // Takes no context, as the definition depends on the detail alone.
  return () => ({
    input: [{ name: power, scale: 1000, powerChannel: power, energyChannel: energy }, ...getPhaseInputs(phases)],
    // The total beside the name is looked up by the energy address; without one there is none to
    // show.
    output: data => [
      { name, nameSuffix: totals => (energy ? totals[energy] : null), converter: () => data[power], color, stack: 2 },
      ...getPhaseValues(phases, data),
    ],
    yAxes: [ENERGY_AXIS],
    tooltip: { formatNumber },
  });
}

/**
 * The DC power is queried once, not per phase, and only if there is an address for it.
 */
export function getPhaseInputs(phases: Phases | undefined): ChartInput[] {
  if (!phases) {
    return [];
  }
  const { power, energy, dcPower } = phases;
  return [
    ...THREE_PHASE.map(phase => ({
      name: power + phase,
      scale: 1000,
      powerChannel: power + phase,
      energyChannel: energy && energy + phase,
    })),
    ...(dcPower ? [{ name: dcPower, scale: 1000, powerChannel: dcPower }] : []),
  ];
}

export function getPhaseValues(phases: Phases | undefined, data: ChannelData): DisplayValue[] {
  if (!phases) {
    return [];
  }
  const { power, dcPower } = phases;
  // Adds a third of the DC power to each value: 200 on a phase and 900 on the DC side give 500.
  // The result is undefined if either series is missing. Without a DC address the phase's series
  // passes unchanged.
  const withDc = (ac: Series | undefined) =>
    dcPower ? ac && data[dcPower]?.map((dc, index) => addSafely(ac[index], divideSafely(dc, 3))) : ac;
  return THREE_PHASE.map((phase, index) => ({
    name: `Phase ${phase}`,
    converter: () => withDc(data[power + phase]),
    color: Colors.PHASES[index],
    stack: 3,
  }));
}
