/** Appended to a channel's id they give the channel of one phase. */
export const THREE_PHASE = ['L1', 'L2', 'L3'] as const;
export type Phase = (typeof THREE_PHASE)[number];
