/** What a channel delivers. Absent, as null or undefined, until the site has told it. */
export type ChannelValue = number | string | boolean | null | undefined;

/** Turns the value of a line into its text on the screen. */
export type ValueToText = (value: ChannelValue) => string;

/** Decides whether a line is shown at all. */
export type ValueFilter = (value: ChannelValue) => boolean;
