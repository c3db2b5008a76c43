const collator = new Intl.Collator('en', { numeric: true });

/** The order of component and factory ids: "Heating" before "HeatPump", and the same in every language. */
export const compareIds = (a: string, b: string): number => collator.compare(a, b);
