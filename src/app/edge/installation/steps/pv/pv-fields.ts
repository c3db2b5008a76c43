/*
 * Builds the Formly fields for one input of the inverter: a leading checkbox, and the details that
 * show only while it is ticked. Whether the system's facts speak of trackers with two ports
 * decides on the wording of some labels and on one more checkbox. The keys are names within a
 * single entry of the pv list, so the caller has to set the path to it.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { DcPv } from '../../answers';
import { numberField, shownWhile } from '../../fields';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { DIRECTIONS_OPTIONS } from '../../tables';

/**
 * Stands in the power field from the start. That field also carries the rule
 * 'defaultAsMinimumValue', so look at the rule before changing the number.
 */
const LEAST_POWER_WP = 1000;

/** What is asked about one input. A tracker with two ports is described by one of its strings. */
export function inputFields(ibn: AbstractBranaIbn, input: number): FormlyFieldConfig[] {
  const hasTwoPorts = ibn.facts.maxNumberOfMppt > 0;
  // Each text may name the two ports of the tracker: input 1 has 1 and 2, input 2 has 3 and 4.
  const text = (name: string) => ibn.translate.instant(`INSTALLATION.PROTOCOL_PV.${name}`, { pv1: 2 * input - 1, pv2: 2 * input });
  // With two ports, power and number of modules are asked for one string, and the label has to say
  // so.
  const perString = (name: string) => text(hasTwoPorts ? `${name}_PER_STRING` : name);
  const details: FormlyFieldConfig[] = [
    { key: 'alias', type: 'input', props: { label: text('ALIAS'), description: text('ALIAS_DESCRIPTION_PV'), required: true } },
    {
      ...numberField('value', { label: perString('INSTALLED_POWER'), required: true }, 'onlyPositiveInteger', 'defaultAsMinimumValue'),
      defaultValue: LEAST_POWER_WP,
    },
    { key: 'orientation', type: 'select', props: { label: text('ORIENTATION'), options: DIRECTIONS_OPTIONS(ibn.translate) } },
    { key: 'moduleType', type: 'input', props: { label: text('MODULE_TYPE'), description: text('MODULE_TYPE_DESCRIPTION') } },
    numberField('modulesPerString', { label: perString('NUMBER_OF_MODULES') }),
    ...(hasTwoPorts ? [{ key: 'portsConnected', type: 'checkbox', props: { label: text('BOTH_SELECTED_LABEL') } }] : []),
  ];
  // The checkbox stays outside the condition, or an input that isn't selected could never be
  // ticked again.
  return [
    { key: 'isSelected', type: 'checkbox', className: 'leads', props: { label: ibn.getMpptLabel(input) } },
    ...details.map(field => shownWhile<DcPv>(pv => pv.isSelected, field)),
  ];
}
