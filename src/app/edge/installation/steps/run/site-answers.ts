import type { Answers } from '../../answers';
import type { ConfigurationObject } from '../../configuration/configuration-object';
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

/** The lists of components that earlier answers have brought onto the site. Those of an app come and go with it. */
export function getFormerComponents({ translate }: StorageSystemIbn): ConfigurationObject[][] {
  return readAttempts().flatMap(({ systemId, answers }) => {
    const settings = (System.getSystemObjectFromSystemId(systemId, translate) as StorageSystemIbn).getSiteSettings(answers);
    return 'appId' in settings ? [] : [settings];
  });
}
