/*
 * Lists the set points that another system can write over Modbus/TCP, shows whether it overrides
 * now, and offers the protocol as a download. The set points are derived from the component, once
 * for the lines to show and once for the channels to ask for.
 */
import { Component, computed, inject } from '@angular/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { getTranslatedChannel, registerLabel, setPointsOf } from '@shared/edge/set-points';
import { POWER_IN_WATT } from '@shared/format/converter';
import { getModbusProtocol } from '@shared/open-site/modbus-protocol';
import { ChangeReporter } from '@shared/service/change-reporter';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { PlatFormService } from '../../../../platform.service';
import { overrideState } from './override-state';

@Component({
  selector: 'ax-modbus-tcp-api-popup',
  imports: [MODAL_COMPONENTS],
  templateUrl: './modbus-tcp-api-popup.html',
  styles: `
    h2 {
      padding-block: var(--ax-space-2) var(--ax-space-1);
      color: var(--ion-text-color);
    }
    .register {
      color: var(--ion-text-color);
    }
    .action {
      min-height: var(--ax-touch);
      margin: var(--ax-space-2) 0 0 auto;
    }
  `,
})
export default class ModbusTcpApiPopup extends AbstractModal {
  protected readonly state = computed(() => overrideState(this.values()[this.own('OverrideStatus')]));
  protected readonly toWatt = POWER_IN_WATT;
  /**
   * The address leads to the live value, the other two are labels for the line.
   */
  protected readonly setPoints = computed(() =>
    setPointsOf(this.component()).map(id => ({ address: this.own(id), register: registerLabel(id), name: getTranslatedChannel(id) })),
  );

  /**
   * `inject` works only while the component is being created. The body of `download` runs later,
   * so it needs the services in fields.
   */
  private readonly changes = inject(ChangeReporter);
  private readonly platform = inject(PlatFormService);

  constructor() {
    super();
    addIcons({ informationCircleOutline });
  }

  /**
   * Built from the same `setPointsOf` as the lines above, so that no line is left without its
   * channel.
   */
  protected override getChannelIds(): string[] {
    return [...setPointsOf(this.component()), 'OverrideStatus'];
  }

  protected readonly download = oneAtATime(async () => {
    // Without permission to write files on the device nothing is fetched.
    if (this.platform.deviceHasFilePermissions()) {
      await getModbusProtocol(this.service, this.changes, this.ownId() ?? '', 'tcp');
    }
  });
}
