// Every command that the client builds for a site's shell. What is put into one is checked first; where it doesn't pass, there is no command.

/** Where the maker publishes the update scripts, and the public key that their signatures must match. */
export interface ScriptSource {
  readonly packageServer: string;
  readonly packageKey: string;
}

export const PACKAGE_NAME = 'qimo';
export const IP_ADDRESS = /^(\d{1,3}\.){3}\d{1,3}$/;
/** Never begins like an option. */
export const BRANCH_NAME = /^\w[\w./-]*$/;

const SOURCE_PATTERNS: Record<keyof ScriptSource, RegExp> = {
  packageServer: /^https:\/\/[a-z\d][a-z\d.-]*(:\d+)?(\/[\w.-]*)*$/i,
  packageKey: /^[a-z\d][a-z\d+/]*=*$/i,
};

const SCRIPT = '/tmp/update-qimo.sh';
const ENSURE_SCHEDULER = 'which at || DEBIAN_FRONTEND=noninteractive apt-get -y install at';

export const FIXED_COMMANDS = {
  updateStatus: `ps ax | grep ${SCRIPT}; tail /tmp/log`,
  updateOutput: `tail -n 5 /proc/$(pgrep --full ${SCRIPT} --oldest)/fd/1`,
  restartEdge: `${ENSURE_SCHEDULER}; echo 'systemctl restart ardenix' | at now`,
  remoteServiceLog: `journalctl -lu qimo-remote-service --since=${quote('2 minutes ago')}`,
  restartRemoteService: 'systemctl restart qimo-remote-service',
};

/** The names of the settings that are empty or not what they should be. */
export function missingSettings(source: ScriptSource): (keyof ScriptSource)[] {
  return (['packageServer', 'packageKey'] as const).filter(name => !SOURCE_PATTERNS[name].test(source[name]));
}

export function pingCommand(ip: string): string | null {
  return IP_ADDRESS.test(ip) ? `ping -c4 ${ip}` : null;
}

/** Prints the installed version, the newest one, and how many processes look like an update: two of them are this command's own. */
export function versionsCommand(source: ScriptSource): string | null {
  if (missingSettings(source).includes('packageServer')) {
    return null;
  }
  return [
    `dpkg-query --showformat='${PACKAGE_NAME} current:\${Version}\\n' --show ${PACKAGE_NAME}`,
    `echo -n ${quote(`${PACKAGE_NAME} latest:`)}`,
    `wget -qO- ${addressOf(source, `debian-test/${PACKAGE_NAME}-latest.version`)}`,
    `ps ax | grep 'update-qimo.sh\\|wget.*deb\\|dpkg' | wc -l`,
  ].join('; ');
}

export function installCommand(source: ScriptSource): string | null {
  const job = scriptJob(source, 'debian-test', `chmod +x ${SCRIPT} && ${SCRIPT}`);
  return job && `${ENSURE_SCHEDULER}; ${job}`;
}

/** Without a branch the script takes its own. */
export function branchCommand(source: ScriptSource, branch: string, isForced: boolean): string | null {
  if (branch && !BRANCH_NAME.test(branch)) {
    return null;
  }
  return scriptJob(source, 'qimo-tools', `bash -x ${SCRIPT}${isForced ? ' -f' : ''}${branch && ` -b ${branch}`} > /tmp/log 2>& 1`);
}

/** Fetches a script and runs it if its signature is the maker's. As a job of the scheduler it outlives the Edge that it replaces. */
function scriptJob(source: ScriptSource, folder: string, run: string): string | null {
  if (missingSettings(source).length > 0) {
    return null;
  }
  const address = addressOf(source, `${folder}/update-qimo.sh`);
  const steps = [
    `wget ${address} -O ${SCRIPT}`,
    `wget ${address}.sig -O ${SCRIPT}.sig`,
    `echo ${source.packageKey} | base64 -d > ${SCRIPT}.key`,
    `openssl dgst -sha256 -keyform DER -verify ${SCRIPT}.key -signature ${SCRIPT}.sig ${SCRIPT}`,
    run,
  ];
  return `echo ${quote(steps.join(' && '))} | at now`;
}

function addressOf({ packageServer }: ScriptSource, path: string): string {
  return `${packageServer.replace(/\/$/, '')}/${path}`;
}

/** One word for the shell, with nothing in it to expand. */
function quote(text: string): string {
  return `"${text.replace(/["$`\\]/g, '\\$&')}"`;
}
