/*
 * Lets the user pick one of three risk levels and explains the one picked. The buttons write to
 * the control `delayChargeRiskLevel` of the form handed in, and `level` reads the same entry back,
 * so the description follows the choice. Nothing is stored in the component itself.
 */
import { Component, computed, input } from '@angular/core';
import arrowDownOutline from 'ionicons-svg/arrow-down-outline.svg' with { loader: 'text' };
import arrowUpOutline from 'ionicons-svg/arrow-up-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { SettingsForm } from '@shared/components/modal/settings-form';

/** How late the storage dares to charge, and what follows from it. */
@Component({
  selector: 'ax-risk-level',
  imports: [MODAL_COMPONENTS],
  template: `
    <ax-modal-line [name]="'Edge.Index.Widgets.GridOptimizedCharge.riskPropensity' | translate" />
    <ax-modal-buttons
      [formGroup]="settings().group"
      controlName="delayChargeRiskLevel"
      [buttons]="[
        { name: 'Edge.Index.Widgets.GridOptimizedCharge.low' | translate, value: 'LOW' },
        { name: 'Edge.Index.Widgets.GridOptimizedCharge.medium' | translate, value: 'MEDIUM' },
        { name: 'Edge.Index.Widgets.GridOptimizedCharge.high' | translate, value: 'HIGH' },
      ]"
    />
    @if (level(); as level) {
      @let texts = 'Edge.Index.Widgets.GridOptimizedCharge.RiskDescription.' + level;
      <ax-modal-horizontal-line />
      <ax-modal-info-line [info]="texts + '.functionDescription' | translate" />
      <ax-modal-info-line
        [info]="texts + '.storageDescription' | translate"
        [icon]="{ name: 'arrow-up-outline' }"
        lineStyle="font-size: small"
      />
      <ax-modal-info-line [info]="texts + '.pvCurtail' | translate" [icon]="{ name: 'arrow-down-outline' }" lineStyle="font-size: small" />
    }
  `,
})
export class RiskLevel {
  /**
   * Belongs to the parent. As a required input it can't be read before it is bound, so `level`
   * reads it lazily and the constructor leaves it alone.
   */
  readonly settings = input.required<SettingsForm>();

  /**
   * The entry becomes part of a translation key, so just the three known values pass. With
   * anything else, such as a missing entry, `find` gives undefined and the template leaves out the
   * whole description.
   */
  protected readonly level = computed(() =>
    ['LOW', 'MEDIUM', 'HIGH'].find(level => level === this.settings().values()['delayChargeRiskLevel']),
  );

  constructor() {
    addIcons({ arrowDownOutline, arrowUpOutline });
  }
}
