/*
 * Shows a heated room: buttons for its mode, its power consumption, and the temperatures of floor
 * and surroundings. The mode is read from the form's values, not from a channel, and decides which
 * lines appear. Those lines name their channels through own, and the converters held as fields
 * turn the values into text. The page can stand alone or in a popup, and isPopup tells the frame
 * which it is.
 */
import { Component, computed } from '@angular/core';
import caretDownCircleOutline from 'ionicons-svg/caret-down-circle-outline.svg' with { loader: 'text' };
import caretUpCircleOutline from 'ionicons-svg/caret-up-circle-outline.svg' with { loader: 'text' };
import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import timerOutline from 'ionicons-svg/timer-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { CONVERT_DEZIDEGREE_CELSIUS_TO_DEGREE_CELSIUS, CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { PageChannels } from '@shared/open-site/page-channels';
import { AbstractControllerPage, ControllerPageComponent } from '../controller-page';

/**
 * With OFF, only the two actual temperatures stay below the buttons. MANUAL_LOW adds the
 * consumption and both targets, and AUTOMATIC adds the schedule to these. The provider gives each
 * instance of the page its own PageChannels.
 */
@Component({
  selector: 'ax-room-heating-page',
  imports: [ControllerPageComponent, MODAL_COMPONENTS],
  providers: [PageChannels],
  template: `
    <ax-controller-page [component]="component()" [isLoaded]="isInitialized()" [settings]="settings()" [isPopup]="isPopup()">
      @if (settings(); as settings) {
        @let mode = settings.values()['mode'];
        <ax-modal-buttons [formGroup]="settings.group" controlName="mode" [buttons]="modes()" />
        @if (mode !== 'OFF') {
          <ax-modal-horizontal-line />
          <ax-modal-line name="Power Consumption" [channelAddress]="own('ActivePower')" [converter]="toKilowatt" />
        }
        @for (place of ['Floor', 'Ambient']; track place) {
          <ax-modal-horizontal-line />
          <ax-modal-line [name]="place + ' Actual'" [channelAddress]="own(place + 'Actual')" [converter]="toCelsius" />
          @if (mode !== 'OFF') {
            <ax-modal-line [name]="place + ' Target'" [channelAddress]="own(place + 'Target')" [converter]="toCelsius" />
          }
        }
        @if (mode === 'AUTOMATIC') {
          <ax-modal-horizontal-line />
          <ax-modal-line class="schedule" [channelAddress]="own('_PropertySchedule')" />
        }
      }
    </ax-controller-page>
  `,
  styles: `
    .schedule {
      overflow-wrap: anywhere;
    }
  `,
})
export default class RoomHeatingPage extends AbstractControllerPage {
  protected readonly factoryId = 'Controller.IO.Heating.Room';
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  /**
   * A decidegree is a tenth of a degree, so 215 stands for 21.5 °C.
   */
  protected readonly toCelsius = CONVERT_DEZIDEGREE_CELSIUS_TO_DEGREE_CELSIUS;
  /**
   * The values are what the form holds as mode, and the template compares it with OFF and
   * AUTOMATIC. Changing one of these here alone would make lines appear or vanish in the wrong
   * mode.
   */
  protected readonly modes = computed(() => [
    { name: this.service.translate.instant('General.off'), value: 'OFF', icon: { name: 'power-outline', color: 'primary' } },
    { name: 'Low', value: 'MANUAL_LOW', icon: { name: 'caret-down-circle-outline', color: 'primary' } },
    { name: 'High', value: 'MANUAL_HIGH', icon: { name: 'caret-up-circle-outline', color: 'primary' } },
    { name: this.service.translate.instant('General.automatic'), value: 'AUTOMATIC', icon: { name: 'timer-outline', color: 'primary' } },
  ]);

  constructor() {
    super();
    // These are the icons that modes names in kebab case. A further button with a new icon needs
    // an entry here as well.
    addIcons({ caretDownCircleOutline, caretUpCircleOutline, powerOutline, timerOutline });
  }
}
