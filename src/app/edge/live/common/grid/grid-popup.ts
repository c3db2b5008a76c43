/*
 * Builds the popup of the grid card as a list of line descriptions, which the generated modal
 * shows. The number of grid meters in the configuration shapes it: none leaves the off-grid line
 * alone, one takes the place of the sum, and several are listed below it. generateView puts the
 * parts in order, while the helpers describe the state, the two directions of power and the phases
 * of a meter.
 */
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { generatedModal } from '@shared/components/modal/generated-modal';
import type { ModalView, ViewLine } from '@shared/components/modal/view-lines';
import * as Converter from '@shared/format/converter';
import { GRID_MODE_IS_OFF_GRID } from '@shared/format/filter';
import { SUFFIX_FOR_GRID_SELL_OR_GRID_BUY } from '@shared/format/name';
import { type Phase, THREE_PHASE } from '@shared/edge/phase';
import { ChannelAddress } from '@shared/type/channel-address';
import { Role } from '@shared/type/role';
import type { Translate } from '@shared/type/translate';
import { GRID_MODE, gridState, hasRestriction, RESTRICTION_MODE } from '@shared/edge/grid-state';

type Children = Extract<ViewLine, { type: 'children-line' }>['children'];

export function generateView(config: EdgeConfig, role: Role, translate: Translate): ModalView {
  const meters = Object.values(config.components).filter(component => config.isTypeGrid(component));
  // Stays undefined unless there is exactly one meter; the lines below rely on that to tell the
  // two layouts apart.
  const [onlyMeter] = meters.length === 1 ? meters : [];
  const lines: ViewLine[] = [
    {
      type: 'channel-line',
      name: translate.instant('General.offGrid'),
      channel: GRID_MODE,
      filter: GRID_MODE_IS_OFF_GRID,
      converter: Converter.HIDE_VALUE,
    },
  ];
  if (meters.length > 0) {
    lines.push(
      ...stateLine(config, translate),
      ...powerLines(onlyMeter ? `${onlyMeter.id}/ActivePower` : '_sum/GridActivePower', translate),
    );
  }
  if (meters.length > 1) {
    lines.push({ type: 'horizontal-line' });
  }
  for (const meter of meters) {
    // A single meter already has its power in the lines at the top, so another line for it would
    // repeat them.
    if (meter !== onlyMeter) {
      // This is a function of the value, not a text: the name gets its direction when the power is
      // known, which is why the converter can drop the sign.
      const name = SUFFIX_FOR_GRID_SELL_OR_GRID_BUY(translate, meter.alias);
      lines.push({ type: 'channel-line', name, channel: `${meter.id}/ActivePower`, converter: Converter.POSITIVE_POWER });
    }
    lines.push(...generatePhasesView(meter, translate, role), { type: 'horizontal-line' });
  }
  if (meters.length > 0) {
    lines.push({ type: 'info-line', name: translate.instant('Edge.Index.Widgets.phasesInfo') });
  }
  return { title: translate.instant('General.grid'), color: 'dark', lines };
}

function stateLine(config: EdgeConfig, translate: Translate): ViewLine[] {
  return hasRestriction(config)
    ? [
        {
          type: 'value-from-channels-line',
          name: translate.instant('General.state'),
          // Receives the values keyed by channel address. The channels it needs are subscribed to
          // through the list below, so the two belong together.
          value: ({ allComponents }) => gridState(allComponents),
          channelsToSubscribe: [GRID_MODE, RESTRICTION_MODE].map(ChannelAddress.fromString),
        },
      ]
    : [];
}

/**
 * Both lines read the same channel and the converters split it by sign: -300 W shows as 300 W sold
 * and 0 W bought.
 */
function powerLines(channel: string, translate: Translate): ViewLine[] {
  return [
    {
      type: 'channel-line',
      name: translate.instant('General.gridSellAdvanced'),
      channel,
      converter: Converter.GRID_SELL_POWER_OR_ZERO,
    },
    { type: 'channel-line', name: translate.instant('General.gridBuyAdvanced'), channel, converter: Converter.GRID_BUY_POWER_OR_ZERO },
  ];
}

/** Power has no sign here: a phase whose direction isn't that of its meter, which stands above, says so in its name. */
function generatePhasesView(component: EdgeComponent, translate: Translate, role: Role): ViewLine[] {
  return THREE_PHASE.map(phase => {
    const name = `${translate.instant('General.phase')} ${phase}`;
    const withDirection = SUFFIX_FOR_GRID_SELL_OR_GRID_BUY(translate, name);
    return {
      type: 'children-line',
      name: {
        channel: new ChannelAddress(component.id, `ActivePower${phase}`),
        above: new ChannelAddress(component.id, 'ActivePower'),
        // Compares the signs: -400 W under a meter at -300 W keeps the plain name, 100 W under it
        // gets its direction. A meter at 0 or without a value has no direction to compare with, so
        // the phase's own value decides. A missing phase value counts as not negative in the
        // comparison.
        converter: (own, above) => (above && Number(own) < 0 === Number(above) < 0 ? name : withDirection(own)),
      },
      indentation: TextIndentation.SINGLE,
      children: generatePhasesLineItems(role, phase, component),
    };
  });
}

/** Voltage and current are for those who install. */
function generatePhasesLineItems(role: Role, phase: Phase, { id }: EdgeComponent): Children {
  const details = [
    { channel: `${id}/Voltage${phase}`, converter: Converter.VOLTAGE_IN_MILLIVOLT_TO_VOLT },
    { channel: `${id}/Current${phase}`, converter: Converter.CURRENT_IN_MILLIAMPERE_TO_ABSOLUTE_AMPERE },
  ];
  const power = { channel: `${id}/ActivePower${phase}`, converter: Converter.POSITIVE_POWER };
  // The order is that of the columns: voltage, current, then power, which stays last for every
  // role.
  return Role.isAtLeast(role, Role.INSTALLER) ? [...details, power] : [power];
}

/**
 * The card loads this module with a dynamic import and names no export, so the modal is handed
 * over as the default one.
 */
export default generatedModal({ generateView });
