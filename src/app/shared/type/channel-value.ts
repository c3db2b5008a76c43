/** What a channel delivers. Absent, as null or undefined, until the site has told it. */
export type ChannelValue = number | string | boolean | null | undefined;

/** The values of one moment, by "componentId/channelId". */
export type ChannelValues = Readonly<Record<string, ChannelValue>>;

/** Null until the site has sent a number. */
export function numberIn(values: ChannelValues, address: string): number | null {
  const value = values[address];
  return typeof value === 'number' ? value : null;
}

/** Turns the value of a line into its text on the screen. */
export type ValueToText = (value: ChannelValue) => string;

/** Decides whether a line is shown at all. */
export type ValueFilter = (value: ChannelValue) => boolean;
