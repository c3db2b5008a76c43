/*
 * Checks the strings that getArc and getArrow produce: arcs by their exact dash pattern, arrows by
 * their widest point and by where they meet the x axis.
 */
import { expect, test } from 'vitest';
import { getArc, getArrow } from './drawing';
import type { Source } from './sections';

// A grid ratio of -0.5 gives a length of -0.5 * 44 = -22, so the arc starts at 44 - 22 = 22. The
// -3 is clamped to -1 first.
test.each<[source: Source, ratio: number, start: number, length: number]>([
  ['production', 0.5, 0, 44],
  ['consumption', 1.7, 0, 88],
  ['consumption', -0.2, 0, 0],
  ['grid', 0.4, 44, 17.6],
  ['grid', -0.5, 22, 22],
  ['storage', -3, 0, 44],
  ['storage', 0, 44, 0],
])('the %s at %d of its maximum fills its quarter from degree %d on, %d degrees far', (source, ratio, start, length) => {
  expect(getArc({ source, ratio })).toBe(`0 ${start} ${length} 360`);
});

test.each([
  [0.55, 5.5, 'away from'],
  [-0.55, 5.5, 'towards'],
  [0.03, 1, 'away from'],
  [-0.03, 1, 'towards'],
])('a flow of %d gives an arrow of half-width %d that points %s the centre', (flow, halfWidth, direction) => {
  const points = getArrow(flow)
    .split(' ')
    .map(point => point.split(',').map(Number));
  expect(Math.max(...points.map(([, y]) => y))).toBe(halfWidth);
  // The notch in the tail lies on the axis too: a flow of 0.55 yields 54 and 11 here, hence
  // toContain.
  const tips = points.filter(([, y]) => y === 0).map(([x]) => x);
  expect(tips).toContain(direction === 'towards' ? 0 : Math.max(...points.map(([x]) => x)));
});

test('no flow, no arrow', () => {
  expect(getArrow(0)).toMatch(/^(\d+,0 ?)+$/);
});
