import type { Dataset, Plot } from './plot';

const DASHES = [
  [8, 4],
  [2, 3],
  [12, 3, 2, 3],
  [8, 3, 2, 3, 2, 3],
];
const HATCHINGS = [45, 135, 180, 90];

/** Where the colours of a palette come round again, the line is dashed and the bar is hatched. */
export function tellApart({ datasets, chartType }: Plot): Dataset[] {
  const names = new Map<string, string>();
  return datasets.map(dataset => {
    const { name, color, type = chartType, isOneOfMany } = dataset;
    const others = type === 'bar' ? HATCHINGS.map(hatching => ({ hatching })) : DASHES.map(borderDash => ({ borderDash }));
    const looks: Dataset[] = isOneOfMany ? [dataset] : [dataset, ...others.map(look => ({ ...dataset, ...look }))];
    const keyOf = ({ borderDash, hatching }: Dataset) => [type, color, borderDash, hatching].join();
    const look = looks.find(look => (names.get(keyOf(look)) ?? name) === name) ?? dataset;
    names.set(keyOf(look), name);
    return look;
  });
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
