import { FormGroup } from '@angular/forms';
import { filter } from 'rxjs';
import type { ChannelValues } from '@shared/type/channel-value';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { type ControlRule, createFormGroup, SettingsForm } from '@shared/components/modal/settings-form';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { stringToDate } from '@shared/utils/date-utils';
import { EMERGENCY_CAPACITY_RESERVE, getControllers, getStorageId, isOn, PREPARE_BATTERY_EXTENSION } from '@shared/edge/storage-systems';

export const LEAST_RESERVE_SOC = 5;

/** The channel that tells a property which the configuration doesn't name, and what its control holds then. They are sent in this order. */
type Properties = Record<string, { readonly channel: string; readonly read?: (value: unknown) => unknown }>;

const GRID_CHARGE: Properties = {
  isEssChargeFromGridAllowed: { channel: 'IsEssChargeFromGridAllowed' },
};

const RESERVE: Properties = {
  isReserveSocEnabled: { channel: '_PropertyIsReserveSocEnabled', read: isOn },
  reserveSoc: { channel: '_PropertyReserveSoc', read: level => level ?? 20 },
};

const EXTENSION: Properties = {
  isRunning: { channel: '_PropertyIsRunning', read: isOn },
  targetTime: { channel: '_PropertyTargetTime', read: time => (stringToDate(String(time)) ? time : null) },
  // The site takes this one as a text.
  targetTimeSpecified: {
    channel: '_PropertyTargetTimeSpecified',
    read: isSpecified => String(isSpecified === 'true' || isOn(isSpecified)),
  },
};

/** The settings of one component, which mean something only together. */
export class ComponentSettings extends SettingsForm {
  constructor(
    readonly componentId: string,
    properties: Properties,
  ) {
    const reliesOn = Object.keys(properties);
    const toRule = (name: string, { channel, read = value => value }: Properties[string]): ControlRule => ({
      keepsEntry: true,
      reliesOn,
      toField: stored => read(stored[name] ?? stored[`${componentId}/${channel}`]),
    });
    const rules = Object.fromEntries(Object.entries(properties).map(([name, property]) => [name, toRule(name, property)]));
    super(createFormGroup(rules), rules);
  }
}

export interface SettingsOfStorage {
  readonly reserve?: ComponentSettings;
  readonly extension?: ComponentSettings;
}

/** All that the popup can change: settings of several components, written with one click. They follow the site, except where the user is at one. */
export class StorageSettings {
  readonly gridCharge?: ComponentSettings;
  readonly ofStorage: ReadonlyMap<string, SettingsOfStorage>;
  /** One group for each component. */
  readonly group: FormGroup;

  private readonly components: readonly ComponentSettings[];

  constructor(config: EdgeConfig, canChargeFromGrid: boolean, values: ChannelValues) {
    this.gridCharge = canChargeFromGrid ? new ComponentSettings('_meta', GRID_CHARGE) : undefined;
    this.ofStorage = createSettings(config);
    const ofControllers = [...this.ofStorage.values()].flatMap(({ reserve, extension }) => [reserve, extension]);
    this.components = [this.gridCharge, ...ofControllers].filter(settings => settings !== undefined);
    this.group = new FormGroup(Object.fromEntries(this.components.map(({ componentId, group }) => [componentId, group])));
    this.follow(config, values);
  }

  /** The channels tell a change later than the configuration. */
  follow(config: EdgeConfig, values: ChannelValues): void {
    this.components.forEach(settings => settings.takeOver({ ...values, ...config.getComponentProperties(settings.componentId) }));
  }

  /** The preparation of an extension shall be planned, but nobody has said for when. */
  lacksTargetTime(): boolean {
    return this.components.some(({ group }) => {
      const { isRunning, targetTimeSpecified, targetTime } = group.value;
      return group.dirty && isRunning && targetTimeSpecified === 'true' && !targetTime;
    });
  }

  /** One request for each component that has changes, all at once. Each has its own outcome. */
  async write(send: (componentId: string, changes: Property[]) => Promise<unknown>, reporter: ChangeReporter): Promise<void> {
    const changed = this.components.filter(({ group }) => group.dirty);
    await Promise.all(changed.map(settings => settings.write(changes => send(settings.componentId, changes), reporter)));
  }
}

/** If several controllers of a kind act on the same storage system, the first can be set. */
function createSettings(config: EdgeConfig): Map<string, SettingsOfStorage> {
  const reserves = getControllers(config, EMERGENCY_CAPACITY_RESERVE);
  const extensions = getControllers(config, PREPARE_BATTERY_EXTENSION);
  const firstOf = (controllers: readonly EdgeComponent[], storageId: string, properties: Properties) => {
    const controller = controllers.find(controller => getStorageId(controller) === storageId);
    return controller && new ComponentSettings(controller.id, properties);
  };
  const reserveOf = (storageId: string) => {
    const reserve = firstOf(reserves, storageId, RESERVE);
    // Switched on with a stored 0, it would keep nothing.
    reserve?.group.controls['isReserveSocEnabled'].valueChanges
      .pipe(filter(isEnabled => isEnabled && !reserve.group.value.reserveSoc))
      .subscribe(() => reserve.change('reserveSoc', LEAST_RESERVE_SOC));
    return reserve;
  };
  const storageIds = new Set([...extensions, ...reserves].map(getStorageId));
  return new Map([...storageIds].map(id => [id, { reserve: reserveOf(id), extension: firstOf(extensions, id, EXTENSION) }]));
}
