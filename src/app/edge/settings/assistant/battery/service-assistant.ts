/*
 * Lists the batteries found in the configuration and gives each the dashboard that fits its
 * factory, together with a signal that tells whether it is unfolded. The configuration leads to
 * `batteries`, which is computed anew when it changes. The signals live outside the component in a
 * map keyed by the battery object, so both a new computation and a return to the screen find them
 * again.
 */
import { Component, computed, inject, signal, type WritableSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import chevronForwardOutline from 'ionicons-svg/chevron-forward-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import { ownEdge } from '@shared/open-site/own-edge';
import { PageChannels } from '@shared/open-site/page-channels';
import { Websocket } from '@shared/connection/websocket';
import { configOf } from '../../load-config';
import { Loading } from '../../loading';
import { SettingsPage } from '../../settings-page';
import { BatteryDashboard } from './battery-dashboard';
import type { Dashboard } from './dashboard';
import { SOLTARO_VERSION_B } from './soltaro-version-b';
import { SOLTARO_VERSION_C } from './soltaro-version-c';

/**
 * Keyed by factory id. Another kind of battery is still listed, with `dashboard` undefined.
 */
const DASHBOARDS: Record<string, Dashboard | undefined> = {
  'Bms.Soltaro.SingleRack.VersionB': SOLTARO_VERSION_B,
  'Bms.Soltaro.SingleRack.VersionC': SOLTARO_VERSION_C,
};

/** It outlasts the screen, and ends with the configuration that the battery is part of. */
const openness = new WeakMap<EdgeComponent, WritableSignal<boolean>>();

/**
 * `isOpenAtFirst` counts only for a battery that isn't in the map yet; later calls return the same
 * signal with whatever state it has by then.
 */
function opennessOf(battery: EdgeComponent, isOpenAtFirst: boolean): WritableSignal<boolean> {
  const isOpen = openness.get(battery) ?? signal(isOpenAtFirst);
  openness.set(battery, isOpen);
  return isOpen;
}

/** The batteries of a site, each with its dashboard. */
@Component({
  selector: 'ax-service-assistant',
  imports: [BatteryDashboard, Icon, SettingsPage, TranslatePipe],
  providers: [PageChannels],
  templateUrl: './service-assistant.html',
  styleUrl: './service-assistant.css',
})
export class ServiceAssistantComponent {
  private readonly edge = ownEdge();
  private readonly websocket = inject(Websocket);

  /** Once: a connection that comes back must not close the dashboard in which somebody works. */
  protected readonly config = new Loading(() => configOf(this.edge, this.websocket));
  protected readonly batteries = computed(() => {
    const config = this.config.value();
    // Undefined until the configuration is there, which differs from an empty list. The map gets
    // the original `battery` as its key, not the spread copy, which is a new object on each run.
    // Only the first battery starts open.
    return config?.getComponentsImplementingNature(NATURES.Battery).map((battery, index) => ({
      ...battery,
      factory: config.factories[battery.factoryId],
      dashboard: DASHBOARDS[battery.factoryId],
      isOpen: opennessOf(battery, index === 0),
    }));
  });

  constructor() {
    addIcons({ chevronDownOutline, chevronForwardOutline });
  }
}
