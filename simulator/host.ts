// Runs the simulators of `client.ts`, and ends with the process that has started it.
import { type SimulatorOptions, startServer } from './server.ts';

/** Starts a simulator, or stops the one with that id. */
export interface Order {
  readonly id: number;
  readonly start?: SimulatorOptions;
}

const stops = new Map<number, () => Promise<void>>();

process.on('message', async ({ id, start }: Order) => {
  if (start) {
    const { port, stop } = await startServer(start);
    stops.set(id, stop);
    process.send!({ id, port });
  } else {
    await stops.get(id)!();
    stops.delete(id);
    process.send!({ id });
  }
});
process.on('disconnect', () => process.exit());
