/*
 * What the live screen shares with later screens, a few hundred bytes each. The build would make a file of every one, and to fetch a
 * file costs a phone more than to read these. Named here, they come with the main file.
 */
import '@shared/components/flat/abstract-flat-widget';
import '@shared/components/flat/flat-widget';
import '@shared/components/flat/flat-widget-line';
import '@shared/components/flat/flat-widget-percentagebar';
import '@shared/components/icon/icons';
import '@shared/components/line/abstract-line';
import '@shared/components/line/horizontal-line';
import '@shared/components/percentage-bar/percentage-bar';
import '@shared/components/widget/abstract-widget';
import '@shared/edge/cluster-stations';
import '@shared/edge/consumers';
import '@shared/edge/gravor';
import '@shared/edge/grid-state';
import '@shared/edge/modes';
import '@shared/edge/outputs';
import '@shared/edge/phase';
import '@shared/edge/storage-systems';
import '@shared/format/name';
import '@shared/format/value-texts';
import '@shared/open-site/follow';
import '@shared/open-site/outdated';
import '@shared/open-site/own-edge';
import '@shared/open-site/page-channels';
import '@shared/pipe/unitvalue.pipe';
import '@shared/type/currency';
import '@shared/type/meter';
import '@shared/utils/assertion-utils';
import '@shared/utils/time-of-use-tariff-utils';
import '@shared/utils/time-utils';
