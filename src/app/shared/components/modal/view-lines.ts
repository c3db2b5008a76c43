/*
 * Describes the content of a popup as plain data and takes it in for drawing. A `ModalView` holds
 * the title and the list of lines; `ViewLinesComponent` gets such a list together with the form.
 * The `type` string tells the kinds of line apart, so a check of it narrows a line to the fields
 * of its kind. The component has no logic of its own: the drawing is left to its template and the
 * line components imported for it.
 */
import { Component, input } from '@angular/core';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ValueFilter, ValueToText } from '@shared/type/channel-value';
import type { ShownState } from '@shared/type/state';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { LineName } from '@shared/components/line/abstract-line';
import * as Converter from '@shared/format/converter';
import type { CurrentValues } from '@shared/open-site/data-service';
import { NO_FILTER } from '@shared/format/filter';
import { HorizontalLineComponent } from '@shared/components/line/horizontal-line';
import { TextIndentation } from './abstract-modal-line';
import { type ChoiceButton, ModalButtonsComponent } from './modal-buttons';
import { ModalInfoLineComponent } from './modal-info-line';
import { ModalLineComponent } from './modal-line';
import { ModalLineItemComponent } from './modal-line-item';
import { ModalValueLineComponent } from './modal-value-line';
import type { SettingsForm } from './settings-form';

/**
 * Options of the kinds that show channel values. The info, horizontal and button lines don't take
 * them.
 */
interface Line {
  readonly filter?: ValueFilter;
  readonly indentation?: TextIndentation;
}

interface Item {
  readonly channel: string;
  readonly converter?: ValueToText;
  readonly filter?: ValueFilter;
}

/** What a line shows, and how. */
export type ViewLine =
  | (Line & { readonly type: 'channel-line'; readonly name: LineName; readonly channel: string; readonly converter?: ValueToText })
  | (Line & { readonly type: 'children-line'; readonly name: LineName; readonly children: readonly Item[] })
  | (Line & {
      readonly type: 'value-from-channels-line';
      readonly name: string;
      /**
       * Gets all current values instead of one channel's, so this kind has no converter: the
       * function returns the finished text or a state.
       */
      readonly value: (currentData: CurrentValues) => string | ShownState;
      /**
       * Nothing in the types ties this list to the channels that `value` reads, so the two have to
       * be changed together.
       */
      readonly channelsToSubscribe: readonly ChannelAddress[];
    })
  | { readonly type: 'info-line'; readonly name: string }
  | { readonly type: 'horizontal-line' }
  | {
      readonly type: 'buttons-from-form-control-line';
      readonly name: string;
      /**
       * A plain string, so the compiler can't tell whether the form has a control of this name.
       */
      readonly controlName: string;
      readonly buttons: readonly ChoiceButton[];
      /** Asked for as long as the buttons are shown. */
      readonly channel?: ChannelAddress;
    };

export interface ModalView {
  readonly title: string;
  readonly lines: readonly ViewLine[];
  /** The source that the popup is about, as in the cards. */
  readonly color?: string;
  readonly helpKey?: string;
  /** Whose properties the form changes. */
  readonly component?: EdgeComponent;
}

@Component({
  selector: 'ax-view-lines',
  imports: [
    HorizontalLineComponent,
    ModalButtonsComponent,
    ModalInfoLineComponent,
    ModalLineComponent,
    ModalLineItemComponent,
    ModalValueLineComponent,
  ],
  templateUrl: './view-lines.html',
})
export class ViewLinesComponent {
  readonly lines = input.required<readonly ViewLine[]>();
  /**
   * Required but nullable: a parent without a form has to say so by passing null.
   */
  readonly settings = input.required<SettingsForm | null>();

  /**
   * A template sees only members of its class, so imported constants need a field here.
   */
  protected readonly noFilter = NO_FILTER;
  protected readonly noIndentation = TextIndentation.NONE;
  protected readonly hideValue = Converter.HIDE_VALUE;
}
