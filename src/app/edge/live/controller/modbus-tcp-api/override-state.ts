import type { ValueToText } from '@shared/type/channel-value';
import { OverrideStatus } from '@shared/type/enums';
import type { Translate } from '@shared/type/translate';

const TEXTS = new Map<unknown, string>([
  [OverrideStatus.ACTIVE, 'MODBUS_TCP_API_READ_WRITE.OVERRIDING'],
  [OverrideStatus.ERROR, 'Edge.Index.Widgets.EVCS.error'],
]);

export function getTranslatedState(translate: Translate): ValueToText {
  return status => translate.instant(TEXTS.get(status) ?? 'MODBUS_TCP_API_READ_WRITE.NOT_OVERRIDING');
}
