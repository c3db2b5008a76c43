/*
 * Describes the consumption popup as a list of lines, which generatedModal turns into a component.
 * Stations and meters are read from the configuration once; the total comes first, then the
 * consumers, then the remainder. The lines carry channels and converters instead of numbers, so
 * the view itself holds no live data.
 */
import type { EdgeConfig } from '@shared/edge/edge-config';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { generatedModal } from '@shared/components/modal/generated-modal';
import type { ModalView, ViewLine } from '@shared/components/modal/view-lines';
import * as Converter from '@shared/format/converter';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { THREE_PHASE } from '@shared/edge/phase';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Translate } from '@shared/type/translate';
import { getLiveConsumers, meterPower, stationPower, TOTAL_POWER } from '@shared/edge/consumers';

const toWatt = Converter.ONLY_POSITIVE_POWER_AND_NEGATIVE_AS_ZERO;

/**
 * Takes only what it needs, so it can be called directly with a configuration and a translator.
 * Each consumer starts with a separator, which keeps the lines right when there are none.
 */
export function generateView(config: EdgeConfig, translate: Translate): ModalView {
  const { stations, meters } = getLiveConsumers(config);
  return {
    title: translate.instant('General.consumption'),
    color: 'warning',
    lines: [
      powerLine(translate.instant('General.TOTAL'), TOTAL_POWER),
      ...phaseLines(translate.instant('General.phase'), TOTAL_POWER),
      ...stations.flatMap(station => [SEPARATOR, powerLine(METER_ALIAS_OR_ID(station), stationPower(station))]),
      // The phases of a meter are called alike in every language.
      ...meters.flatMap(meter => [
        SEPARATOR,
        powerLine(METER_ALIAS_OR_ID(meter), meterPower(meter)),
        ...phaseLines('Phase', meterPower(meter)),
      ]),
      SEPARATOR,
      {
        type: 'value-from-channels-line',
        name: translate.instant('General.otherConsumption'),
        // The two lists are fixed when the view is generated, while allComponents is passed in for
        // each calculation. The subscriptions below must cover the same consumers, or the
        // remainder would lack their values.
        value: ({ allComponents }) => toWatt(Converter.CALCULATE_CONSUMPTION_OTHER_POWER(stations, meters, allComponents)),
        channelsToSubscribe: [TOTAL_POWER, ...stations.map(stationPower), ...meters.map(meterPower)].map(ChannelAddress.fromString),
      },
      { type: 'info-line', name: translate.instant('Edge.Index.Widgets.phasesInfo') },
    ],
  };
}

/**
 * Declared after generateView, which is fine as long as that isn't called before the module has
 * been evaluated this far.
 */
const SEPARATOR: ViewLine = { type: 'horizontal-line' };

function powerLine(name: string, channel: string): ViewLine {
  return { type: 'channel-line', name, channel, converter: toWatt };
}

/**
 * The phase is appended to the address: 'meter1/ActivePower' gives 'meter1/ActivePowerL1' to
 * 'meter1/ActivePowerL3'.
 */
function phaseLines(word: string, power: string): ViewLine[] {
  return THREE_PHASE.map(phase => ({
    type: 'children-line',
    name: `${word} ${phase}`,
    indentation: TextIndentation.SINGLE,
    children: [{ channel: power + phase, converter: toWatt }],
  }));
}

/**
 * Drops the role, as the view is the same for everyone.
 */
export default generatedModal({ generateView: (config, _role, translate) => generateView(config, translate) });
