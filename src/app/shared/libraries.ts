/*
 * What all screens can build on, in groups: `import { DateUtils } from '@shared/libraries'`. A group taken from here comes whole. Pages of
 * the first load import from its own file, of which the build keeps only what they use.
 */
import { getEvcsPowerChannelId } from './edge/widgets';

export * as AssertionUtils from './utils/assertion-utils';
export * as ArrayUtils from './utils/array-utils';
export * as ColorUtils from './utils/color-utils';
export * as DateTimeUtils from './utils/date-time-utils';
export * as DateUtils from './utils/date-utils';
export * as HistoryUtils from './utils/history-utils';
export * as JsonRpcUtils from './jsonrpc/jsonrpc-utils';
export * as ObjectUtils from './utils/object-utils';
export * as StringUtils from './utils/string-utils';
export * as TimeOfUseTariffUtils from './utils/time-of-use-tariff-utils';
export * as TimeUtils from './utils/time-utils';
export * as Utils from './utils/utils';

export * as Converter from './format/converter';
export * as Filter from './format/filter';
export * as Formatter from './format/formatter';
export * as Name from './format/name';

export * as ChartConstants from './components/chart/chart-constants';
export * from './components/chart/label-visibility';
export { DEFAULT_NUMBER_CHART_OPTIONS, DEFAULT_TIME_CHART_OPTIONS } from './components/chart/plot';
export * from './components/chart/resolution';

export * as Currency from './type/currency';
export * as DefaultTypes from './type/period';
export * as Meter from './type/meter';
export * as Phase from './edge/phase';

/* What nearly every screen has to do with. */
export { Edge } from './edge/edge';
export * from './edge/widgets';
export { Logger } from './service/logger';
export { presentAlert } from './service/present-alert';
export { Service } from './service/service';
export { Websocket } from './connection/websocket';
export { ChannelAddress } from './type/channel-address';

export const EvcsUtils = { getEvcsPowerChannelId };
export * from './edge/edge-config';
export * from './edge/factories';
export * from './edge/factory-categories';
export { getCurrentGridIcon, GridMode, isControllerEnabled } from './edge/grid-state';
export * from './type/country';
export * from './type/enums';
export * from './type/permissions';
export * from './type/persistence-priority';
export * from './type/producttype';
export * from './type/register';
export * from './type/language';
