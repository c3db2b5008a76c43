import { HOUR, localTime } from './calendar.ts';
import { ripple, scatter } from './ripple.ts';

/** How a site lives: hour of the day, width in hours and height of each busy time, over what runs always. */
const HABITS = {
  family: {
    always: 0.35,
    weekend: 1.15,
    busy: [
      [7, 1.2, 0.9],
      [12.5, 1.4, 0.7],
      [19, 2.2, 1.6],
    ],
  },
  farm: {
    always: 0.5,
    weekend: 1,
    busy: [
      [6, 1.5, 1.8],
      [17.5, 1.8, 1.9],
    ],
  },
  bakery: {
    always: 0.25,
    weekend: 0.7,
    busy: [
      [3.5, 2.2, 2.6],
      [10, 4, 0.8],
    ],
  },
  workshop: {
    always: 0.2,
    weekend: 0.25,
    busy: [
      [9.5, 2.2, 1.9],
      [14.5, 2, 1.7],
    ],
  },
};

export type Habit = keyof typeof HABITS;

/** What runs on a site apart from the devices with a meter of their own, W. `mean` is its mean power over the year. */
export function householdPower(habit: Habit, mean: number, seed: number, time: number): number {
  const { always, busy, weekend } = HABITS[habit];
  const { hour, weekday } = localTime(time);
  let level = always;
  for (const [at, width, height] of busy) {
    const distance = Math.abs(hour - at);
    level += height * Math.exp(-((Math.min(distance, 24 - distance) / width) ** 2));
  }
  if (weekday > 4) {
    level *= weekend;
  }
  // A kettle here, a washing machine there; and no two seconds read quite the same.
  const appliance = scatter(seed + 1, Math.floor(time / (HOUR / 6))) > 0.8 ? 0.5 * level : 0;
  const restless = 1 + 0.25 * ripple(seed, time, HOUR / 5) + 0.02 * ripple(seed + 2, time, 4_000);
  return mean * (level + appliance) * restless;
}
