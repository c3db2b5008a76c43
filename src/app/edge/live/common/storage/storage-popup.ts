/*
 * Shows live values of the storage systems and lets the user change the settings of their
 * controllers. Incoming data is copied into a signal, from which the value blocks are calculated
 * and which the settings then follow. getFormGroup creates the settings, and apply writes what was
 * changed in them, with one request for each component.
 */
import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import alertCircleOutline from 'ionicons-svg/alert-circle-outline.svg' with { loader: 'text' };
import { CurrentData } from '@shared/edge/current-data';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { ChangeReporter } from '@shared/service/change-reporter';
import { ChannelAddress } from '@shared/type/channel-address';
import { Role } from '@shared/type/role';
import { ExtensionSettingsComponent } from './extension-settings';
import { ReserveSettingsComponent } from './reserve-settings';
import { StorageSettings } from './storage-settings';
import { getDcChargers, getStorageSystems, PREPARE_BATTERY_EXTENSION } from '@shared/edge/storage-systems';
import { getValueBlocks } from './storage-values';
import { addIcons } from '@shared/components/icon/icon';

// Older sites don't ask for permission to charge from the grid.
const GRID_CHARGE_VERSION = '2024.12.3';

/** What the storage systems do in detail, and what their controllers want from them. */
@Component({
  selector: 'ax-storage-popup',
  imports: [MODAL_COMPONENTS, ExtensionSettingsComponent, ReserveSettingsComponent],
  templateUrl: './storage-popup.html',
  styles: 'h2 { padding-top: var(--ax-space-2); }',
})
export default class StorageModalComponent extends AbstractModal {
  /**
   * Has no value until getFormGroup has run.
   */
  protected storageSettings!: StorageSettings;
  protected readonly TextIndentation = TextIndentation;
  /**
   * A signal, so that the blocks are calculated again whenever onCurrentData stores something new.
   */
  protected readonly currentData = signal(new CurrentData());
  protected readonly blocks = computed(() =>
    this.isInitialized()
      ? getValueBlocks(getStorageSystems(this.config), getDcChargers(this.config), this.currentData(), this.service.translate)
      : [],
  );
  private readonly changes = inject(ChangeReporter);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  constructor() {
    super();
    addIcons({ alertCircleOutline });
  }

  /** The cards beneath, which stay alive, keep all other values up to date. */
  protected override getChannelAddresses(): ChannelAddress[] {
    // The extension's channels feed both its form controls and getPlanText. One that is read there
    // but neither listed here nor subscribed by a card would give undefined. A controller ctrl0
    // adds ctrl0/_PropertyIsRunning and five more.
    return [
      ...getDcChargers(this.config).map(({ id }) => `${id}/ActualPower`),
      ...(this.hasGridCharge() ? ['_meta/IsEssChargeFromGridAllowed'] : []),
      ...this.config
        .getComponentIdsByFactory(PREPARE_BATTERY_EXTENSION)
        .flatMap(id => [
          `${id}/_PropertyIsRunning`,
          `${id}/_PropertyTargetTime`,
          `${id}/_PropertyTargetTimeSpecified`,
          `${id}/_PropertyTargetSoc`,
          `${id}/_PropertyTargetTimeBuffer`,
          `${id}/ExpectedStartEpochSeconds`,
        ]),
    ].map(ChannelAddress.fromString);
  }

  /**
   * The signal has to be set first, because followComponent takes the channel values from it.
   */
  protected override onCurrentData(): void {
    this.currentData.set(this.edge.currentData.value);
    this.followComponent(this.config);
  }

  protected override followComponent(config: EdgeConfig): void {
    // Data can come in before the form exists, and then there is nothing to update yet.
    this.storageSettings?.follow(config, this.currentData().channel);
  }

  /**
   * Creates the settings as well as returning their group, so the form and storageSettings belong
   * to the same object. Another call would replace both and drop unsaved entries.
   */
  protected override getFormGroup(): FormGroup {
    this.storageSettings = new StorageSettings(this.config, this.hasGridCharge(), this.currentData().channel);
    return this.storageSettings.group;
  }

  protected isInstaller(): boolean {
    return this.edge.roleIsAtLeast(Role.INSTALLER);
  }

  /**
   * An arrow function, so it keeps its "this" when it is passed on as a value. If a planned
   * extension has no time, nothing is sent at all, not even the changes of other components.
   */
  protected readonly apply = async (): Promise<void> => {
    if (this.storageSettings.lacksTargetTime()) {
      this.service.refuse('Edge.Index.RETROFITTING.SELECT_A_DATE');
      // Brings the spot that needs an entry into view, if the template shows one at the moment.
      this.element.querySelector('ax-extension-settings .care')?.scrollIntoView({ block: 'center' });
      return;
    }
    const { websocket } = this.service;
    // StorageSettings decides which components have changes. This function only adds the
    // connection to each request.
    await this.storageSettings.write((id, changes) => this.edge.changeProperties(websocket, id, changes), this.changes);
  };

  /**
   * Decides both on the subscription to the channel and on the _meta settings. The two have to
   * agree, or the control would have no value to follow.
   */
  private hasGridCharge(): boolean {
    return this.edge.isVersionAtLeast(GRID_CHARGE_VERSION);
  }
}
