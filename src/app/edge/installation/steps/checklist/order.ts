import type { Checklist } from '../../answers';

/** The items A to H. Each can be ticked only when all above it are done. */
export const ITEMS = [
  'connectInverter',
  'ipAddress',
  'url',
  'enterPassword',
  'startConfiguration',
  'multiStepField',
  'minVoltage',
  'powerControl',
] as const;

export type Item = (typeof ITEMS)[number];

const ticksOf = (value: Checklist[string]) => [value].flat();

/** How many items from the top are done. */
function countDone(checklist: Checklist): number {
  const open = ITEMS.findIndex(item => !ticksOf(checklist[item]).every(Boolean));
  return open < 0 ? ITEMS.length : open;
}

export const arePreviousFieldsChecked = (checklist: Checklist, item: Item): boolean => ITEMS.indexOf(item) <= countDone(checklist);

export const areAllFieldsChecked = (checklist: Checklist): boolean => countDone(checklist) === ITEMS.length;

/** The items that still have ticks below one that is open again, without them. */
export function untickedBelowOpenItem(checklist: Checklist): Checklist {
  const ticked = ITEMS.slice(countDone(checklist) + 1).filter(item => ticksOf(checklist[item]).some(Boolean));
  const without = (value: Checklist[string]) => (Array.isArray(value) ? value.map(() => false) : false);
  return Object.fromEntries(ticked.map(item => [item, without(checklist[item])]));
}
