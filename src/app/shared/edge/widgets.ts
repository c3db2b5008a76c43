import { compareIds } from '@shared/utils/compare-ids';
import type { Edge } from './edge';
import type { EdgeComponent, EdgeConfig } from './edge-config';
import { listIn } from './lists';
import { NATURES } from './natures';

type Rule = (config: EdgeConfig) => boolean;

const hasAnyEnergy: Rule = config => config.hasMeter() || config.hasProducer() || config.hasStorage();

/** The cards that a site has at most once, in the order of the screen. */
export enum WidgetClass {
  Energymonitor,
  Common_Autarchy,
  Common_Selfconsumption,
  Storage,
  Grid,
  Common_Production,
  Consumption,
  Controller_ChannelThreshold,
  Controller_Io_Digital_Outputs,
}

/** Every enabled component of one of these natures or factories gets a card of its own. */
export enum WidgetNature {
  'io.ardenix.edge.evcs.api.Evcs',
  'io.ardenix.impl.controller.channelthreshold.ChannelThresholdController',
  'io.ardenix.edge.io.api.DigitalInput',
}

export enum WidgetFactory {
  'Evse.Controller.Single',
  'Evse.Controller.Cluster',
  'Controller.Api.ModbusTcp.ReadWrite',
  'Controller.Asymmetric.PeakShaving',
  'Controller.ChannelThreshold',
  'Controller.CHP.SoC',
  'Controller.Ess.DelayedSellToGrid',
  'Controller.Ess.FixActivePower',
  'Controller.Ess.GridOptimizedCharge',
  'Controller.Ess.Time-Of-Use-Tariff.Discharge',
  'Controller.Ess.Time-Of-Use-Tariff',
  'Controller.IO.ChannelSingleThreshold',
  'Controller.Io.FixDigitalOutput',
  'Controller.IO.HeatingElement',
  'Controller.IO.Heating.Room',
  'Controller.Io.HeatPump.SgReady',
  'Controller.Symmetric.PeakShaving',
  'Controller.TimeslotPeakshaving',
  'Evcs.Cluster.PeakShaving',
  'Evcs.Cluster.SelfConsumption',
  'System.Tirvane.Gravor.S',
  'System.Tirvane.Gravor.L',
}

export type WidgetClassName = keyof typeof WidgetClass;
/** Of what earned a component its card. */
type ComponentWidgetName = keyof typeof WidgetNature | keyof typeof WidgetFactory;
export type WidgetName = WidgetClassName | ComponentWidgetName;

const SINGLE_THRESHOLD = 'Controller.IO.ChannelSingleThreshold';

/** What a site needs for each card. */
const CLASS_RULES: Record<WidgetClassName, Rule> = {
  Energymonitor: hasAnyEnergy,
  Common_Autarchy: config => config.hasMeter(),
  Common_Selfconsumption: config => config.hasProducer(),
  Storage: config => config.hasStorage(),
  Grid: config => config.hasMeter(),
  Common_Production: config => config.hasProducer(),
  Consumption: hasAnyEnergy,
  Controller_ChannelThreshold: config => config.getComponentIdsByFactory('Controller.ChannelThreshold').length > 0,
  Controller_Io_Digital_Outputs: config => config.getComponentIdsByFactories('Controller.Io.FixDigitalOutput', SINGLE_THRESHOLD).length > 0,
};

export interface Widget {
  /** The nature or factory that earned the component its card. */
  readonly name: ComponentWidgetName;
  readonly componentId: string;
  readonly alias: string;
}

/** The cards that a site shows. */
export class Widgets {
  /** The distinct names in `list`. */
  readonly names: Widget['name'][];

  constructor(
    readonly list: Widget[],
    readonly classes: WidgetClassName[],
  ) {
    this.names = [...new Set(list.map(({ name }) => name))];
  }

  static parseWidgets(edge: Pick<Edge, 'isVersionAtLeast'>, config: EdgeConfig): Widgets {
    const list = [
      ...namesIn(WidgetNature).flatMap(name => {
        const widgets = widgetsOf(name, config.getComponentsImplementingNature(name));
        // One card shows all digital inputs.
        return name === NATURES.DigitalInput ? widgets.slice(0, 1) : widgets;
      }),
      ...namesIn(WidgetFactory).flatMap(name => widgetsOf(name, config.getComponentsByFactory(name))),
    ];
    const classes = namesIn(WidgetClass);
    // An older Edge doesn't tell enough about itself to choose.
    const canChoose = edge.isVersionAtLeast('2018.8');
    return new Widgets(sort(list, config), canChoose ? classes.filter(name => CLASS_RULES[name](config)) : classes);
  }
}

/** The maker's announcements for a site. */
export interface AdvertWidgets {
  readonly list: readonly { readonly title?: { readonly rawTitle?: string; readonly languageKey?: string } }[];
}

export const AdvertWidgets = {
  /** At present there is nothing to announce. */
  parseAdvertWidgets: (): AdvertWidgets => ({ list: [] }),
};

function namesIn<Numbered extends object>(numbered: Numbered): (keyof Numbered)[] {
  return Object.values(numbered).filter(value => typeof value === 'string') as (keyof Numbered)[];
}

function widgetsOf(name: Widget['name'], components: EdgeComponent[]): Widget[] {
  return components.filter(({ isEnabled }) => isEnabled).map(({ id, alias }) => ({ name, componentId: id, alias }));
}

/** By component id. Thresholds that switch an output share their places out among themselves by the address of that output. */
function sort(list: Widget[], config: EdgeConfig): Widget[] {
  const outputOf = ({ name, componentId }: Widget): string | undefined =>
    name === SINGLE_THRESHOLD ? listIn(config.getComponent(componentId), 'outputChannelAddress')[0] : undefined;
  const thresholds = list.filter(outputOf).sort((a, b) => compareIds(outputOf(a)!, outputOf(b)!));
  return list.toSorted((a, b) => compareIds(a.componentId, b.componentId)).map(widget => (outputOf(widget) ? thresholds.shift()! : widget));
}

/** Where a charging station tells its power. Before 2024.10.2, and at stations of the old kind, the channel has another name. */
export function getEvcsPowerChannelId(
  component: EdgeComponent | null | undefined,
  config: EdgeConfig | null | undefined,
  edge: Edge | null | undefined,
): 'ActivePower' | 'ChargePower' {
  const isCurrent =
    component && edge?.isVersionAtLeast('2024.10.2') && config?.hasComponentNature(NATURES.DeprecatedEvcs, component.id) === false;
  return isCurrent ? 'ActivePower' : 'ChargePower';
}
