import type { Service } from '../../service/service';
import type { ChannelAddress } from '../../type/channel-address';
import { uuid } from '../../utils/uuid';
import type { Edge } from '../edge/edge';
import type { CurrentValues, DataService } from './dataservice';

type OnValues = (values: CurrentValues) => void;

/** Asks the page's source for channels and passes on every arrival of data. Gives what ends it. */
export function followData(dataService: DataService, edge: Edge, channels: readonly ChannelAddress[], onValues: OnValues): () => void {
  dataService.getValues(channels, edge);
  const subscription = dataService.currentValue.subscribe(onValues);
  return () => {
    subscription.unsubscribe();
    dataService.unsubscribeFromChannels(channels);
  };
}

/** The same for popups, which ask the site itself: they live on when the page beneath them goes. */
export function followEdge({ websocket }: Service, edge: Edge, channels: readonly ChannelAddress[], onValues: OnValues): () => void {
  const subscriptionId = uuid();
  if (channels.length > 0) {
    edge.subscribeChannels(websocket, subscriptionId, channels);
  }
  const subscription = edge.currentData.subscribe(({ channel }) => onValues({ allComponents: channel as CurrentValues['allComponents'] }));
  return () => {
    subscription.unsubscribe();
    if (channels.length > 0) {
      edge.unsubscribeChannels(websocket, subscriptionId);
    }
  };
}
