import { signal } from '@angular/core';

/**
 * While something is under way, a call for the same does nothing: a double tap, or the Enter key, doesn't send it twice.
 * What is the same is told by the first argument, such as one of several forms.
 */
export function oneAtATime<A extends unknown[]>(run: (...args: A) => Promise<unknown>) {
  const running = signal<readonly unknown[]>([]);
  const start = async (...args: A): Promise<void> => {
    const [subject] = args;
    if (running().includes(subject)) {
      return;
    }
    running.update(subjects => [...subjects, subject]);
    try {
      await run(...args);
    } finally {
      running.update(subjects => subjects.filter(other => other !== subject));
    }
  };
  return Object.assign(start, { isRunning: (subject?: A[0]) => running().includes(subject) });
}
