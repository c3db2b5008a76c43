/** The four states of a heat pump, which are numbered from 1 in this order, and the channels that count their seconds. */
export const STATES = {
  lock: { text: 'Edge.Index.Widgets.HeatPump.lock', time: 'LockStateTime' },
  regular: { text: 'Edge.Index.Widgets.HeatPump.normalOperation', time: 'RegularStateTime' },
  recommendation: { text: 'Edge.Index.Widgets.HeatPump.switchOnRec', time: 'RecommendationStateTime' },
  forceOn: { text: 'Edge.Index.Widgets.HeatPump.switchOnCom', time: 'ForceOnStateTime' },
} as const;
