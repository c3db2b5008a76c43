/*
 * Turns the current readings of a site into the blocks of named values that the storage popup
 * lists. getValueBlocks chooses the blocks and reads the channels, and the line helpers make
 * translated names and finished texts of the numbers. The power of a storage system stays signed
 * on the way, positive for discharging, and is split by direction just before it becomes text. A
 * missing reading stays empty until then and ends as a dash or as no line.
 */
import type { CurrentData, Summary } from '@shared/edge/current-data';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { THREE_PHASE } from '@shared/edge/phase';
import { numberIn } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { sanitize } from '@shared/utils/array-utils';
import { unitvalue } from '@shared/format/unitvalue';
import { batteryChannel, type StorageSystem } from '@shared/edge/storage-systems';

export interface ValueLine {
  readonly name: string;
  readonly value: string;
  readonly isPhase?: boolean;
}

/** What belongs together in the popup: the whole site's storage, one storage system or one charger. */
export interface ValueBlock {
  readonly id: string;
  readonly title?: string;
  readonly lines: readonly ValueLine[];
  readonly note?: string;
}

export function getValueBlocks(
  storages: readonly StorageSystem[],
  chargers: readonly EdgeComponent[],
  { channel, summary }: CurrentData,
  translate: Translate,
): ValueBlock[] {
  const read = (id: string, channelId: string) => numberIn(channel, `${id}/${channelId}`);
  const total = totalLines(summary.storage, chargers.length > 0, translate);
  // The sums of the site are also the values of its one storage system, so a single untitled block
  // will do. Chargers get no block here, but they still make totalLines show the phases without
  // solar power.
  if (storages.length === 1) {
    return [{ id: storages[0].id, lines: total }];
  }
  const note = translate.instant('Edge.Index.Widgets.phasesInfo');
  const totalBlock = { id: '_sum', title: translate.instant('General.TOTAL'), lines: total, note };
  const storageBlocks = storages.map(storage => {
    const { id, alias, hasPhases } = storage;
    const power = numberIn(channel, batteryChannel(storage));
    const phases = hasPhases ? THREE_PHASE.map(phase => read(id, `ActivePower${phase}`)) : [];
    // Without a power reading both directions are left out here, while the total shows them with
    // dashes.
    const lines = [
      socLine(read(id, 'Soc'), translate),
      ...(power == null ? [] : powerLines(power, translate)),
      ...phaseLines(storage.isHybrid ? withoutSolar(phases, power) : phases, translate),
    ];
    return { id, title: alias, lines };
  });
  // A charger at 0 W keeps its block; one without a reading has none.
  const chargerBlocks = chargers
    .filter(({ id }) => read(id, 'ActualPower') != null)
    .map(({ id, alias }) => ({ id, title: alias, lines: chargerLines(read(id, 'ActualPower'), translate) }));
  return [...(storages.length > 0 ? [totalBlock] : []), ...storageBlocks, ...chargerBlocks];
}

function totalLines(storage: Summary['storage'], hasChargers: boolean, translate: Translate): ValueLine[] {
  const phases = [storage.activePowerL1, storage.activePowerL2, storage.activePowerL3];
  // Without what only passes through from the solar panels.
  const ownPhases = [storage.effectiveActivePowerL1, storage.effectiveActivePowerL2, storage.effectiveActivePowerL3];
  // The phases appear together or not at all, and the measured ones decide that even where the
  // ones without solar power are shown.
  return [
    socLine(storage.soc, translate),
    ...powerLines(storage.effectivePower, translate),
    ...(phases.every(power => power != null) ? phaseLines(hasChargers ? ownPhases : phases, translate) : []),
  ];
}

/** A hybrid system spreads the solar power that only passes through it evenly over its phases. */
function withoutSolar(phases: readonly Value[], battery: Value): Value[] {
  const known = sanitize(phases);
  // Phases of 400, 500 and 0 W with the battery at -600 W give 900 + 600 = 1500 W of solar power,
  // so 500 W come off each.
  const solar = known.reduce((sum, phase) => sum + phase, 0) - (battery ?? 0);
  // If a phase or the battery is unknown, the share can't be worked out and no phase is shown.
  return battery != null && known.length === phases.length ? known.map(phase => phase - solar / known.length) : [];
}

function socLine(soc: Value, translate: Translate): ValueLine {
  return { name: translate.instant('General.soc'), value: soc == null ? '-' : unitvalue(soc, '%') };
}

/** A storage discharges with positive power. At rest it charges with 0 W. */
function powerLines(power: Value, translate: Translate): ValueLine[] {
  const isDischarging = power != null && power > 0;
  return [
    { name: translate.instant('General.CHARGE'), value: watt(power == null || isDischarging ? null : -power) },
    { name: translate.instant('General.DISCHARGE'), value: watt(isDischarging ? power : null) },
  ];
}

/** A charger charges with positive power. At rest it discharges with 0 W. */
function chargerLines(power: Value, translate: Translate): ValueLine[] {
  // The signs are the other way round here, so the values swap places while the names stay: 300 W
  // lands in the discharge line first and is then shown as charge.
  const [charge, discharge] = powerLines(power, translate);
  return [
    { name: charge.name, value: discharge.value },
    { name: discharge.name, value: charge.value },
  ];
}

function phaseLines(phases: readonly Value[], translate: Translate): ValueLine[] {
  // Gaps are dropped inside the loop because the index names the phase: with L2 as the sole
  // reading, filtering first would label it L1.
  return phases.flatMap((power, index) => {
    if (power == null) {
      return [];
    }
    const direction = translate.instant(power > 0 ? 'General.DISCHARGE' : 'General.CHARGE');
    const name = `${translate.instant('General.phase')} ${THREE_PHASE[index]} ${direction}`;
    return { name, value: watt(Math.abs(power)), isPhase: true };
  });
}

function watt(power: Value): string {
  return power == null ? '-' : unitvalue(power, 'W');
}
