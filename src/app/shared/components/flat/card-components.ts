/* All that a card is made of. */
import { TranslatePipe } from '@ngx-translate/core';
import { HorizontalLineComponent } from '@shared/components/line/horizontal-line';
import { FlatWidgetComponent } from './flat-widget';
import { FlatWidgetLineComponent } from './flat-widget-line';
import { FlatWidgetLineDividerComponent } from './flat-widget-line-divider';
import { FlatWidgetLineItemComponent } from './flat-widget-line-item';
import { FlatWidgetPercentagebarComponent } from './flat-widget-percentagebar';

export { AbstractFlatWidget } from './abstract-flat-widget';

// The compiler looks for the members of a list in the file that has the list.
export {
  FlatWidgetComponent,
  FlatWidgetLineComponent,
  FlatWidgetLineDividerComponent,
  FlatWidgetLineItemComponent,
  FlatWidgetPercentagebarComponent,
  HorizontalLineComponent as FlatWidgetHorizontalLineComponent,
};

export const CARD_COMPONENTS = [
  FlatWidgetComponent,
  FlatWidgetLineComponent,
  FlatWidgetLineDividerComponent,
  FlatWidgetLineItemComponent,
  FlatWidgetPercentagebarComponent,
  HorizontalLineComponent,
  TranslatePipe,
] as const;
