/*
 * Counts the enabled components that have the digital input nature, and passes exactly these to
 * the popup. Until initialization has filled the list, the count is 0.
 */
import { Component, signal } from '@angular/core';
import ellipseOutline from 'ionicons-svg/ellipse-outline.svg' with { loader: 'text' };
import type { EdgeComponent } from '@shared/edge/edge-config';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { NATURES } from '@shared/edge/natures';

/** How many components have digital inputs. */
@Component({
  selector: 'ax-digital-input-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="'General.digitalInputs' | translate" [icon]="{ name: 'ellipse-outline', color: 'normal' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.numberOfComponents' | translate" [value]="ioComponents().length" />
    </ax-flat-widget>
  `,
})
export class Io_Api_DigitalInputComponent extends AbstractFlatWidget {
  /**
   * The list is read inside a function, so the popup gets the components known at that moment and
   * not the empty list from construction.
   */
  protected readonly openPopup = this.popup(
    () => import('./digital-input-popup'),
    () => ({ ioComponents: this.ioComponents() }),
  );
  protected readonly ioComponents = signal<readonly EdgeComponent[]>([]);

  constructor() {
    super();
    // Without this registration the name 'ellipse-outline' in the template would rely on another
    // place having added the icon.
    addIcons({ ellipseOutline });
  }

  protected override afterIsInitialized(): void {
    const components = this.config.getComponentsImplementingNature(NATURES.DigitalInput);
    this.ioComponents.set(components.filter(({ isEnabled }) => isEnabled));
  }
}
