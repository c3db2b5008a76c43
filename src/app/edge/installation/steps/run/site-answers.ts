import type { Answers } from '../../answers';
import type { SystemId } from '../../enums';
import { store } from '../../store';
import { System } from '../../system';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';

/** The answers with which a run has configured the site. */
interface Attempt {
  systemId: SystemId;
  answers: Answers;
  /** Else a reload has cut it off. */
  hasEnded: boolean;
}

/**
 * The last complete run, and all that were begun since: the site may hold something of each.
 * The answers are kept, not the settings that follow from them: among those can be a password.
 */
const readAttempts = (): Attempt[] => store.readRecord<{ attempts: Attempt[] }>('configured')?.attempts ?? [];
const writeAttempts = (attempts: Attempt[]) => store.write('configured', JSON.stringify({ attempts }));

export function noteRunBegun({ systemId, answers }: StorageSystemIbn): void {
  writeAttempts([...readAttempts(), { systemId, answers, hasEnded: false }]);
}

export function noteRunEnded(isComplete: boolean): void {
  const attempts = readAttempts().map(attempt => ({ ...attempt, hasEnded: true }));
  writeAttempts(isComplete ? attempts.slice(-1) : attempts);
}

/** The protocol would tell of something else than the site holds. */
export function isConfigurationDue(ibn: StorageSystemIbn): boolean {
  const settingsOf = (answers: Answers) => JSON.stringify(ibn.getSiteSettings(answers));
  const attempts = readAttempts();
  const isPresent = ({ systemId, answers, hasEnded }: Attempt) =>
    hasEnded && systemId === ibn.systemId && settingsOf(answers) === settingsOf(ibn.answers);
  return attempts.length === 0 || !attempts.every(isPresent);
}

/** What earlier answers have brought onto the site: apps that the present system doesn't have, and whole lists of components. */
export function getFormerSettings(ibn: StorageSystemIbn) {
  const settings = readAttempts().map(({ systemId, answers }) =>
    (System.getSystemObjectFromSystemId(systemId, ibn.translate) as StorageSystemIbn).getSiteSettings(answers),
  );
  const appIdOf = (site: (typeof settings)[number]) => ('appId' in site ? site.appId : null);
  const former = new Set(settings.map(appIdOf));
  former.delete(appIdOf(ibn.getSiteSettings(ibn.answers)));
  return {
    appIds: [...former].filter(appId => appId !== null),
    components: settings.flatMap(site => ('appId' in site ? [] : [site])),
  };
}
