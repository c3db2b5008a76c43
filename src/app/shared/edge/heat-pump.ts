import type { Value } from '@shared/type/value';

const STATUS_TEXTS = new Map<Value, string>([
  [-1, 'Edge.Index.Widgets.HeatPump.undefined'],
  [0, 'Edge.Index.Widgets.HeatPump.lock'],
  [1, 'Edge.Index.Widgets.HeatPump.normalOperation'],
  [2, 'Edge.Index.Widgets.HeatPump.switchOnRec'],
  [3, 'Edge.Index.Widgets.HeatPump.switchOnCom'],
]);

/** The key of an operating state, if it is a known one. */
export function heatPumpStatusText(status: Value): string | undefined {
  return STATUS_TEXTS.get(status);
}
