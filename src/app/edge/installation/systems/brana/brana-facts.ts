import type { AppProperties } from '@shared/jsonrpc/app-manager';
import type { Category } from '@shared/jsonrpc/commissioning';
import type { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import type { BranaAnswers } from '../../answers';
import { View } from '../../enums';
import type { SystemFacts } from '../system-facts';

/** How the inputs of an inverter are marked, and what the app calls them. Inputs count from 1. */
export interface InputStyle {
  label(input: number, translate: Translate): string;
  propertyNames(input: number): { isSelected: string; alias: string };
}

/** All in which one Brana differs from another. */
export interface BranaFacts extends SystemFacts {
  readonly appId: string;
  readonly appAlias: string;
  /** What the app wants to know of the feed-in and the meter. */
  additonalBranaProperties(answers: BranaAnswers): AppProperties;
  readonly emsBoxLabel: Category;
  /** It may come with an automatic consumer switch. */
  readonly hasAvuBox: boolean;
  readonly maxTowers: number;
  readonly modulesPerTower: { readonly min: number; readonly max: number };
  readonly maxNumberOfPvStrings: number;
  /** Where two strings share a tracker, and so an input; else zero. */
  readonly maxNumberOfMppt: number;
  readonly inputStyle: InputStyle;
  /** The pictures of the inputs' sockets begin with this. Without pictures nobody is asked which inputs are used: all may be. */
  readonly pictures?: string;
  /** The meters to choose from, and the one that comes with the system. */
  readonly meters: readonly GridMeterCategory[];
  readonly defaultEnergyFlowMeter: GridMeterCategory;
}

/** A Brana and what has been answered about it. */
export interface Brana {
  readonly facts: BranaFacts;
  readonly answers: BranaAnswers;
  readonly translate: Translate;
  readonly views: readonly View[];
}

/** The steps follow from the facts: only what a system leaves open is asked. */
export function branaViews({ emsTypes, hasAvuBox, meters, pictures }: BranaFacts): View[] {
  const when = (isOpen: unknown, view: View) => (isOpen ? [view] : []);
  return [
    View.PreInstallation,
    View.PreInstallationUpdate,
    View.ConfigurationSystem,
    ...when(emsTypes.length > 0, View.ConfigurationSystemVariant),
    ...when(hasAvuBox, View.ProtocolAvuBox),
    View.ProtocolInstaller,
    View.ProtocolCustomer,
    View.ProtocolSystem,
    View.ConfigurationEssLimiter14aComponent,
    View.ConfigurationEmergencyReserve,
    ...when(meters.length > 1, View.ConfigurationEnergyFlowMeter),
    View.ConfigurationLineSideMeterFuse,
    ...when(pictures, View.ConfigurationMpptSelection),
    View.ProtocolPv,
    View.ProtocolFeedInLimitation,
    View.ConfigurationSummary,
    View.ConfigurationExecute,
    View.ProtocolSerialNumbers,
    View.Completion,
  ];
}

/** The numbers of the two strings that share an input. */
export function stringsOf(input: number): { pv1: number; pv2: number } {
  return { pv1: 2 * input - 1, pv2: 2 * input };
}

/** The inputs of the inverter that the installer describes one by one, counted from 1. */
export function inputsOf({ maxNumberOfMppt, maxNumberOfPvStrings }: BranaFacts): number[] {
  return Array.from({ length: maxNumberOfMppt || maxNumberOfPvStrings }, (_, index) => index + 1);
}
