const ORDER = ['VERY_LOW', 'LOW', 'MEDIUM', 'HIGH', 'VERY_HIGH'];

/** How eagerly a site hands on the values of a channel. */
export const PersistencePriority = {
  VERY_LOW: 'VERY_LOW',
  LOW: 'LOW',
  MEDIUM: 'MEDIUM',
  HIGH: 'HIGH',
  VERY_HIGH: 'VERY_HIGH',
  DEFAULT_CHANNEL_PRIORITY: 'VERY_LOW',
  DEFAULT_GLOBAL_PRIORITY: 'HIGH',

  /** An unknown priority is less than every known one. Without two of them nothing can be said. */
  isLessThan(first: unknown, second: unknown): boolean {
    return typeof first === 'string' && typeof second === 'string' && ORDER.indexOf(first) < ORDER.indexOf(second);
  },
} as const;
