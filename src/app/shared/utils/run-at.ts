// A timer stands still while the device sleeps. A long one would be late by the whole night. Outside a browser nothing else wakes it.
const LOOK_MS = 1000;

/** Runs at this time of the clock, or when the device has woken up after it. Gives what calls it off. */
export function runAt(time: number, run: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const look = () => {
    callOff();
    const left = time - Date.now();
    if (left <= 0) {
      run();
      return;
    }
    timer = setTimeout(look, Math.min(left, LOOK_MS));
    globalThis.document?.addEventListener('visibilitychange', look);
  };
  const callOff = () => {
    clearTimeout(timer);
    globalThis.document?.removeEventListener('visibilitychange', look);
  };
  look();
  return callOff;
}
