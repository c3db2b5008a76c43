import type { Section, Source } from './sections';

/*
 * The shapes that follow the values, in a drawing of 360 by 360 that the browser scales to the size of the card.
 * Arrows lie on the x axis and begin in the centre; each quarter turns them to its own side.
 */

/** Degrees that a quarter covers. Two are left free between neighbours. */
const SPAN = 88;

const ARROW_LENGTH = 54;
const FULL_HALF_WIDTH = 10;
const LEAST_HALF_WIDTH = 1;

const WITH_TWO_DIRECTIONS: readonly Source[] = ['storage', 'grid'];

type Point = readonly [x: number, y: number];

/**
 * The value's part of a quarter, as the dashes of a circle: nothing, the gap before it, the part itself, the rest of the circle.
 * A ratio with two directions grows from the middle of the quarter, any other from its start.
 */
export function getArc({ source, ratio }: Pick<Section, 'source' | 'ratio'>): string {
  const hasTwoDirections = WITH_TWO_DIRECTIONS.includes(source);
  const origin = hasTwoDirections ? SPAN / 2 : 0;
  const length = Math.min(Math.max(ratio, hasTwoDirections ? -1 : 0), 1) * (SPAN - origin);
  return `0 ${round(origin + Math.min(length, 0))} ${round(Math.abs(length))} 360`;
}

/** Points away from the centre when the flow is positive, towards it when it is negative. */
export function getArrow(flow: number): string {
  const v = getHalfWidth(flow);
  const r = ARROW_LENGTH;
  return flow > 0
    ? toText([v, -v], [r - v, -v], [r, 0], [r - v, v], [v, v], [2 * v, 0])
    : toText([r, -v], [v, -v], [0, 0], [v, v], [r, v], [r - v, 0]);
}

/** The light piece that runs along the arrow, at the place where its run begins. */
export function getChevron({ source, flow }: Pick<Section, 'source' | 'flow'>): string {
  const v = getHalfWidth(flow);
  const r = ARROW_LENGTH;
  // That of the consumption, where the arrow is the widest, has more of a tail.
  const tail = source === 'consumption' ? 0.8 : 1.2;
  const [front, back, tip] = flow > 0 ? [v, tail * v - 0.2 * r, v] : [r, 1.2 * r - 0.2 * v, -v];
  return toText([front, -v], [front + tip, 0], [front, v], [back, v], [back + tip, 0], [back, -v]);
}

/** The thinnest arrow can still be seen, and 0 is none. */
function getHalfWidth(flow: number): number {
  return flow && Math.max(Math.abs(flow) * FULL_HALF_WIDTH, LEAST_HALF_WIDTH);
}

function toText(...points: Point[]): string {
  return points.map(point => point.map(round).join()).join(' ');
}

/** To a tenth: what nobody sees needn't be drawn anew. */
function round(value: number): number {
  return Math.round(value * 10) / 10;
}
