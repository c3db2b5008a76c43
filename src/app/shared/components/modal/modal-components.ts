import { TranslatePipe } from '@ngx-translate/core';
import { HorizontalLineComponent } from '@shared/components/line/horizontal-line';
import { ModalComponent } from './modal';
import { ModalButtonsComponent } from './modal-buttons';
import { ModalInfoLineComponent } from './modal-info-line';
import { ModalLineComponent } from './modal-line';
import { ModalLineItemComponent } from './modal-line-item';
import { ModalModeComponent } from './modal-mode';
import { ModalPhasesComponent } from './modal-phases';
import { ModalRangeComponent } from './modal-range';
import { ModalValueLineComponent } from './modal-value-line';

export { AbstractModal } from './abstract-modal';

// The compiler looks for the members of a list in the file that has the list.
export {
  HorizontalLineComponent as ModalHorizontalLineComponent,
  ModalButtonsComponent,
  ModalComponent,
  ModalInfoLineComponent,
  ModalLineComponent,
  ModalLineItemComponent,
  ModalModeComponent,
  ModalPhasesComponent,
  ModalRangeComponent,
  ModalValueLineComponent,
};

/** All that a popup's template is made of. */
export const MODAL_COMPONENTS = [
  HorizontalLineComponent,
  ModalButtonsComponent,
  ModalComponent,
  ModalInfoLineComponent,
  ModalLineComponent,
  ModalLineItemComponent,
  ModalModeComponent,
  ModalPhasesComponent,
  ModalRangeComponent,
  ModalValueLineComponent,
  TranslatePipe,
] as const;
