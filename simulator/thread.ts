// Runs the simulators of `client.ts`. Each comes with a line of its own: the port goes back on it, and a word on it stops the simulator.
import { type MessagePort, parentPort } from 'node:worker_threads';
import { type SimulatorOptions, startServer } from './server.ts';

parentPort!.on('message', async ({ options, line }: { options: SimulatorOptions; line: MessagePort }) => {
  const { port, stop } = await startServer(options);
  line.once('message', () => void stop().then(() => line.postMessage('stopped')));
  line.postMessage(port);
});
