const collator = new Intl.Collator('en');

/** The order of component and factory ids: "Heating" before "HeatPump", and the same in every language. */
export const compareIds = (a: string, b: string): number => collator.compare(a, b);
