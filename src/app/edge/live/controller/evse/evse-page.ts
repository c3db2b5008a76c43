/*
 * Lets the user pick a charge point's mode from four buttons and shows administrators two charts
 * of the schedule below them. The base class supplies the component, the settings and whether all
 * is loaded, and the shared page frame takes them. The buttons are bound to the form control
 * "mode", so nothing is drawn inside the frame until there are settings. Both charts ask for the
 * same component and differ just in the function that draws them.
 */
import { Component } from '@angular/core';
import closeCircleOutline from 'ionicons-svg/close-circle-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import radioButtonOnOutline from 'ionicons-svg/radio-button-on-outline.svg' with { loader: 'text' };
import sunnyOutline from 'ionicons-svg/sunny-outline.svg' with { loader: 'text' };
import { ScheduleChart } from '@shared/components/chart/schedule-chart';
import { addIcons } from '@shared/components/icon/icon';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { PageChannels } from '@shared/open-site/page-channels';
import { AbstractControllerPage, ControllerPageComponent } from '../controller-page';
import { getPowerChartData, getScheduleChartData } from './schedule';

/** The mode of one charge point, and for administrators what its controller plans. */
@Component({
  selector: 'ax-evse-page',
  imports: [ControllerPageComponent, MODAL_COMPONENTS, ScheduleChart],
  providers: [PageChannels],
  template: `
    <ax-controller-page [component]="component()" [isLoaded]="isInitialized()" [settings]="settings()" [isPopup]="isPopup()">
      @if (settings(); as settings) {
        <ax-modal-buttons [formGroup]="settings.group" controlName="mode" [buttons]="modes" />
        @if (edge.roleIsAtLeast('admin')) {
          <ax-modal-info-line [info]="'Edge.Index.Widgets.SCHEDULE.CHART_TITLE_ADMIN' | translate" />
          <ax-schedule-chart [componentId]="ownId()" [draw]="pricesAndModes" />
          <ax-modal-horizontal-line />
          <ax-schedule-chart [componentId]="ownId()" [draw]="powers" />
        }
      }
    </ax-controller-page>
  `,
})
export default class EvsePage extends AbstractControllerPage {
  protected readonly factoryId = 'Evse.Controller.Single';
  /**
   * Handed over uncalled: the chart component calls them with the schedule that it has loaded.
   */
  protected readonly pricesAndModes = getScheduleChartData;
  protected readonly powers = getPowerChartData;
  /**
   * The values are the names of the Mode enum, not its numbers, because the property holds the
   * name: SURPLUS here is a 2 in the schedule.
   */
  protected readonly modes = [
    { name: 'Aus', value: 'ZERO', icon: { name: 'close-circle-outline', color: 'primary' } },
    { name: 'Minimal', value: 'MINIMUM', icon: { name: 'radio-button-off-outline', color: 'primary' } },
    { name: 'PV', value: 'SURPLUS', icon: { name: 'sunny-outline', color: 'primary' } },
    { name: 'Schnell', value: 'FORCE', icon: { name: 'radio-button-on-outline', color: 'primary' } },
  ];

  constructor() {
    super();
    // The buttons name these icons in kebab case, closeCircleOutline as "close-circle-outline". A
    // further button with a new icon needs its import and its place here too.
    addIcons({ closeCircleOutline, radioButtonOffOutline, radioButtonOnOutline, sunnyOutline });
  }
}
