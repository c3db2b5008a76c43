import { Component, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import arrowDownCircleOutline from 'ionicons-svg/arrow-down-circle-outline.svg' with { loader: 'text' };
import arrowUpCircleOutline from 'ionicons-svg/arrow-up-circle-outline.svg' with { loader: 'text' };
import createOutline from 'ionicons-svg/create-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { HelpButtonComponent } from '@shared/components/modal/help-button';
import { inTime } from '@shared/connection/in-time';
import type { EdgeComponent, EdgeFactory } from '@shared/edge/edge-config';
import { ChannelExportXlsxRequest, COMPONENT_MANAGER } from '@shared/jsonrpc/component';
import { getModbusProtocol } from '@shared/open-site/modbus-protocol';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { downloadXlsx } from '@shared/utils/download';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { ownEdge } from '@shared/open-site/own-edge';
import { PlatFormService } from '../../../platform.service';
import { shownProperties } from './shown-properties';

/** What the interfaces to the outside offer: the list of their registers, and the key of their manual. */
const EXTRAS: Record<string, { protocol?: 'tcp' | 'rtu'; manual?: string } | undefined> = {
  'Controller.Api.ModbusTcp.ReadOnly': { protocol: 'tcp', manual: 'CONTROLLER_API_MODBUSTCP_READ' },
  'Controller.Api.ModbusTcp.ReadWrite': { protocol: 'tcp', manual: 'CONTROLLER_API_MODBUSTCP_READWRITE' },
  'Controller.Api.ModbusRtu.ReadOnly': { protocol: 'rtu' },
  'Controller.Api.ModbusRtu.ReadWrite': { protocol: 'rtu' },
  'Controller.Api.Rest.ReadOnly': { manual: 'CONTROLLER_API_REST_READ' },
  'Controller.Api.Rest.ReadWrite': { manual: 'CONTROLLER_API_REST_READWRITE' },
};

/** One component in the profile, with its details on demand. */
@Component({
  selector: 'ax-profile-entry',
  imports: [HelpButtonComponent, Icon, IonButton, RouterLink, TranslatePipe],
  templateUrl: './profile-entry.html',
  styleUrl: './profile-entry.css',
})
export class ProfileEntry {
  readonly component = input.required<EdgeComponent>();
  readonly factory = input.required<EdgeFactory>();

  private readonly edge = ownEdge();
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly platform = inject(PlatFormService);

  protected readonly isOpen = signal(false);
  protected readonly properties = computed(() => shownProperties(this.component().properties, this.factory().properties));
  protected readonly extras = computed(() => EXTRAS[this.component().factoryId]);
  protected readonly mayRename = computed(() => this.edge.roleIsAtLeast(Role.OWNER));
  protected readonly mayExport = computed(() => this.edge.roleIsAtLeast(Role.ADMIN) && this.edge.isVersionAtLeast('2021.10.10'));

  protected readonly getModbusProtocol = oneAtATime(async (type: 'tcp' | 'rtu') => {
    if (this.platform.deviceHasFilePermissions()) {
      await getModbusProtocol(this.service, this.changes, this.component().id, type);
    }
  });
  protected readonly getChannelExport = oneAtATime(async () => {
    if (!this.platform.deviceHasFilePermissions()) {
      return;
    }
    const componentId = this.component().id;
    try {
      const request = new ChannelExportXlsxRequest({ componentId });
      const result = await inTime(this.edge.askComponent(this.service.websocket, COMPONENT_MANAGER, request));
      downloadXlsx({ result }, `ChannelExport-${this.edge.id}-${componentId}`);
    } catch (failure) {
      this.changes.tellFailure(failure);
    }
  });

  constructor() {
    addIcons({ arrowDownCircleOutline, arrowUpCircleOutline, createOutline });
  }
}
