import { isVersionAtLeast } from '@shared/utils/version';
import { PACKAGE_NAME } from '../shell-commands';

export interface Package {
  readonly currentVersion?: string;
  readonly latestVersion?: string;
  /** Unknown while a version is. */
  readonly isUpdateAvailable?: boolean;
}

export interface Output {
  readonly stdout: readonly string[];
  readonly stderr: readonly string[];
}

const NOT_INSTALLED = `dpkg-query: no packages found matching ${PACKAGE_NAME}`;
const FOLDER_IS_GONE = 'getcwd: cannot access parent directories';
const VERSION = /^\d+(\.\d+)*(-[\w.-]+)?$/;

/** Reads the answer to the version query. Where the package tool knows no version, the Edge's own stands in. Throws if one is unreadable. */
export function readVersions({ stdout, stderr: [complaint = ''] }: Output, edgeVersion: string): Required<Package> {
  const [first, second] = stdout.map(line => line.split(':')[1]);
  const [currentVersion = '', latestVersion = ''] = complaint.includes(NOT_INSTALLED)
    ? [`${edgeVersion}-veraltet`, first]
    : complaint.includes(FOLDER_IS_GONE)
      ? [edgeVersion, first]
      : [first, second];
  const unreadable = [currentVersion, latestVersion].find(version => !VERSION.test(version));
  if (unreadable !== undefined) {
    throw new Error(`Version nicht lesbar: "${unreadable}"`);
  }
  return { currentVersion, latestVersion, isUpdateAvailable: !isVersionAtLeast(currentVersion, latestVersion) };
}

/** The query counts two processes of its own. */
export function isInstalling({ stdout }: Output): boolean {
  return Number.parseInt(stdout.at(-1) ?? '', 10) > 2;
}

export function describeVersions({ stdout, stderr }: Output): string {
  const complaints = stderr.join(', ').replace(NOT_INSTALLED, 'veralteter Stand mit ardenix-core/ardenix-core-qimo Paketen');
  return `Versionen gelesen: ${stdout.join(', ')} | ${complaints}`;
}
