/** How many buttons of these widths are shown: all, or one fewer than would fit, to leave room for the one that opens the rest. */
export function getSplitIndex(widths: readonly number[], available: number): number {
  let end = 0;
  const fitting = widths.filter(width => (end += width) < available).length;
  return fitting === widths.length ? fitting : Math.max(0, fitting - 1);
}
