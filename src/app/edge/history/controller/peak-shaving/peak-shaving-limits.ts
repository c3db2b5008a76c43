/*
 * Describes which channels a limit chart queries for three kinds of peak shaving, and how it draws
 * them. Each variant takes two limits from limitsOf and adds the channels of the meter. The
 * time-slot variant builds on the symmetric one and masks the limits. Arrays are taken apart by
 * position, so their order must not change.
 */
import type { SeriesByAddress } from '@shared/components/chart/legacy-history-chart';
import { meterChannels, PHASE_POWERS } from '@shared/edge/watched-meter';
import type { Translate } from '@shared/type/translate';
import { CHARGE_LIMIT, type DescribeLimits, DISCHARGE_LIMIT, METER_LINE } from '../limit-lines';

/** The state of a controller within its time slot. */
const SHAVING = 3;

const PHASES = [
  { color: 'rgb(255,127,80)' },
  { color: 'rgb(0,0,255)', darkColor: 'rgb(125,135,255)', opacity: 0.1 },
  { color: 'rgb(128,128,0)', opacity: 0.1 },
];

/**
 * In channels the limits come first and the meter last, an order on which TIME_SLOT relies.
 */
export const SYMMETRIC: DescribeLimits = (controller, translate) => {
  const limits = limitsOf(controller.id, translate);
  const meter = meterChannels(controller, ['ActivePower']).map(String);
  return {
    channels: [...limits.map(({ channel }) => channel), ...meter],
    lines: [...meter.map(channel => ({ ...METER_LINE, name: translate.instant('General.measuredValue'), channel })), ...limits],
    storageDash: [10, 10],
  };
};

/**
 * The index of a meter channel gives both its colour and its name, L1 to L3, so the channels have
 * to come in the order of the phases.
 */
export const ASYMMETRIC: DescribeLimits = (controller, translate) => {
  const [recharge, peakShaving] = limitsOf(controller.id, translate);
  const meter = meterChannels(controller, PHASE_POWERS).map(String);
  const phases = meter.map((channel, index) => ({
    ...PHASES[index],
    name: `${translate.instant('General.phase')} L${index + 1}`,
    channel,
  }));
  return { channels: [peakShaving.channel, recharge.channel, ...meter], lines: [...phases, recharge, peakShaving] };
};

/** Outside its time slot the controller has no say: only the meter is drawn there. */
export const TIME_SLOT: DescribeLimits = (controller, translate) => {
  const symmetric = SYMMETRIC(controller, translate);
  // Two limits, then whatever the meter adds. A third limit would be taken for a meter channel and
  // escape the mask.
  const [recharge, peakShaving, ...meter] = symmetric.channels;
  // Queried because the mask needs it; no line is drawn for it.
  const state = `${controller.id}/StateMachine`;
  // Keeps the length of each series: with the states [2, 3, null], a limit of [5, 5, 5] becomes
  // [null, 5, null]. Without any states, the limits turn to null throughout.
  const mask = (data: SeriesByAddress) =>
    Object.fromEntries(
      Object.entries(data).map(([channel, series]) => [
        channel,
        meter.includes(channel) ? series : series?.map((value, index) => (data[state]?.[index] === SHAVING ? value : null)),
      ]),
    );
  return { ...symmetric, channels: [recharge, peakShaving, state, ...meter], mask };
};

/**
 * The order, recharge before peak shaving, is what the callers unpack.
 */
function limitsOf(id: string, translate: Translate) {
  return [
    { ...CHARGE_LIMIT, name: translate.instant('Edge.Index.Widgets.Peakshaving.rechargePower'), channel: `${id}/_PropertyRechargePower` },
    {
      ...DISCHARGE_LIMIT,
      name: translate.instant('Edge.Index.Widgets.Peakshaving.peakshavingPower'),
      channel: `${id}/_PropertyPeakShavingPower`,
    },
  ];
}
