import { type EdgeMethod, forRole } from '../edge-method.ts';

export const HOST: Record<string, EdgeMethod> = {
  executeSystemCommand: forRole(
    'admin',
    { command: 'text', runInBackground: 'flag', timeoutSeconds: 'number', username: 'text', password: 'text' },
    // Nothing is run: the simulated host only tells what it was asked for.
    (_, { command, username }) => ({ stdout: [`${username}@edge:~$ ${command}`], stderr: [] }),
  ),
  executeSystemRestart: forRole('owner', { type: 'text' }, () => ({})),
};
