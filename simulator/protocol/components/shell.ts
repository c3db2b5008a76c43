/*
 * Imitates the shell of an Edge's host by comparing the text of a command with known patterns and
 * making up the output. Commands for an update or a restart start the same simulated jobs as the
 * requests in host.ts, so both ways share the state in edge.host.
 */
import { logOfUpdate, restart, update } from '../../world/host.ts';
import type { EdgeCall } from '../edge-method.ts';

interface Output {
  stdout?: string[];
  stderr?: string[];
}

/**
 * at reports an accepted job on stderr, so this is no failure.
 */
const JOB = { stderr: ['warning: commands will be executed using /bin/sh', 'job 1'] };

/** The commands that the simulated host knows, and what each of them does and prints. */
const COMMANDS: [RegExp, (call: EdgeCall, match: string[]) => Output][] = [
  [
    /^dpkg-query .* --show qimo; echo -n "qimo latest:"; wget -qO- https:\S+\/debian-test\/qimo-latest\.version; ps ax \| grep .* \| wc -l$/,
    ({ edge: { host, record } }) => ({
      stdout: [`qimo current:${record.version}`, `qimo latest:${host.latestVersion ?? record.version}`, host.updatingSince ? '4' : '2'],
    }),
  ],
  [/^tail -n 5 \/proc\/.*update-qimo\.sh/, ({ edge }) => ({ stdout: logOfUpdate(edge.host) })],
  [/^ps ax \| grep \/tmp\/update-qimo\.sh; tail \/tmp\/log$/, ({ edge }) => ({ stdout: logOfUpdate(edge.host) })],
  [
    /echo "wget https:\S+\/update-qimo\.sh .*" \| at now$/,
    ({ edge, changeRecord }) => {
      // Not awaited, as at only queues the job and returns at once.
      void update(edge.host, changeRecord);
      return JOB;
    },
  ],
  [
    /echo 'systemctl restart ardenix' \| at now$/,
    ({ edge, changeRecord }) => {
      void restart(edge.host, changeRecord);
      return JOB;
    },
  ],
  [
    /^ping -c4 ([\d.]+)$/,
    (_, [, ip]) => ({
      stdout: [
        `PING ${ip} (${ip}) 56(84) bytes of data.`,
        ...[1, 2, 3, 4].map(count => `64 bytes from ${ip}: icmp_seq=${count} ttl=64 time=0.${40 + count} ms`),
        '4 packets transmitted, 4 received, 0% packet loss',
      ],
    }),
  ],
  [/^journalctl -lu qimo-remote-service --since="2 minutes ago"$/, () => ({ stdout: ['-- No entries --'] })],
  [/^(systemctl restart qimo-remote-service)?$/, () => ({})],
  [/^echo (.*)$/, (_, [, text]) => ({ stdout: [text] })],
];

/** Nothing is ever run. */
export function answerCommand(command: string, call: EdgeCall): Output {
  // The first match wins, so the order of the table counts. The general echo must stay last: ahead
  // of the update and restart patterns it would just print a command such as echo '...' | at now,
  // and nothing would be started.
  for (const [pattern, answer] of COMMANDS) {
    const match = pattern.exec(command);
    if (match) {
      return answer(call, match);
    }
  }
  // Names only the first word, as a shell does: 'foo -x' gives 'sh: 1: foo: not found'.
  return { stderr: [`sh: 1: ${command.split(/\s/)[0]}: not found`] };
}
