/*
 * Counts the enabled components with digital inputs and hands the same list to the popup. The list
 * is filled once the base class reports that it is initialized; the template doesn't wait for that
 * and shows 0 until then.
 */
import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import ellipseOutline from 'ionicons-svg/ellipse-outline.svg' with { loader: 'text' };
import type { EdgeComponent } from '../../../../shared/components/edge/edgeconfig';
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import { popup } from '../../../../shared/components/shared/popup';
import { addIcons } from '../../../../shared/components/icon/icon';

/** How many components have digital inputs. */
@Component({
  selector: 'ax-digital-input',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, TranslatePipe],
  template: `
    <ax-flat-widget [title]="'General.digitalInputs' | translate" [icon]="{ name: 'ellipse-outline', color: 'normal' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.numberOfComponents' | translate" [value]="ioComponents().length" />
    </ax-flat-widget>
  `,
})
export class DigitalInputCard extends AbstractFlatWidget {
  /**
   * The second function reads ioComponents although that field is declared below. This works
   * because it runs later, when the popup's inputs are wanted.
   */
  protected readonly openPopup = popup(
    () => import('./digital-input-popup'),
    () => ({ ioComponents: this.ioComponents() }),
  );
  protected readonly ioComponents = signal<readonly EdgeComponent[]>([]);

  constructor() {
    super();
    // The template asks for this icon as 'ellipse-outline', so it is registered with the card that
    // uses it.
    addIcons({ ellipseOutline });
  }

  protected override afterIsInitialized(): void {
    const components = this.config.getComponentsImplementingNature('io.ardenix.edge.io.api.DigitalInput');
    // Disabled components are left out of the count and of the popup alike.
    this.ioComponents.set(components.filter(({ isEnabled }) => isEnabled));
  }
}
