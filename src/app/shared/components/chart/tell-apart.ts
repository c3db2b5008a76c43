import { RGBColor } from '@shared/type/rgb-color';
import { colorOf, type Dataset, type Plot } from './plot';

const DASHES = [
  [8, 4],
  [2, 3],
  [12, 3, 2, 3],
  [8, 3, 2, 3, 2, 3],
];
const HATCHINGS = [45, 135, 180, 90];

/** So far the light of two colours has to differ, of 1 for each of red, green and blue. Dark ones give little of it: as thin lines they all look black. */
const LEAST_DIFFERENCE = { line: 0.22, bar: 0.12 };

/** Where the colours of a palette come round again, or are similar, the line is dashed and the bar is hatched. */
export function tellApart({ datasets, chartType }: Plot, isDark = false): Dataset[] {
  const taken: { name: string; pattern: string; light: number[] }[] = [];
  return datasets.map(dataset => {
    const { name, type = chartType, isOneOfMany } = dataset;
    if (isOneOfMany) {
      return dataset;
    }
    const light = lightOf(colorOf(dataset, isDark));
    const isAlike = (other: number[]) => Math.hypot(...light.map((share, index) => share - other[index])) < LEAST_DIFFERENCE[type];
    const patternOf = ({ borderDash, hatching }: Dataset) => [type, borderDash, hatching].join();
    const isFree = (look: Dataset) =>
      !taken.some(other => other.name !== name && other.pattern === patternOf(look) && isAlike(other.light));
    const others = type === 'bar' ? HATCHINGS.map(hatching => ({ hatching })) : DASHES.map(borderDash => ({ borderDash }));
    const look = [dataset, ...others.map(look => ({ ...dataset, ...look }))].find(isFree) ?? dataset;
    taken.push({ name, pattern: patternOf(look), light });
    return look;
  });
}

function lightOf(color: string): number[] {
  const { red, green, blue } = RGBColor.fromString(color);
  return [red, green, blue].map(share => (share / 255) ** 2.2);
}

/** The pattern of a dashed line in small, as the stops of a gradient: it tells in the legend which line is meant. */
export function strokesOf({ borderDash = [] }: Dataset): string {
  let end = 0;
  return borderDash
    .map((length, index) => {
      const start = end;
      const isGap = index % 2 === 1;
      end += isGap ? 2 : Math.min(Math.max(2, length * 0.6), 7);
      return `${isGap ? 'transparent' : 'currentColor'} ${start}px ${end}px`;
    })
    .join();
}
