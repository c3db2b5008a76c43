import { ConnectionLostError } from '@shared/jsonrpc/base';

/** By then a site has done what it was asked for, or never will. */
export const LONGEST_ANSWER_MS = 2 * 60_000;

/** A site that goes away in the midst of something never answers. Then nobody knows what it did, as after a lost connection. */
export function inTime<T>(answer: Promise<T>, longestMs = LONGEST_ANSWER_MS): Promise<T> {
  return new Promise((resolve, reject) => {
    const patience = setTimeout(() => reject(new ConnectionLostError('')), longestMs);
    answer.then(resolve, reject).finally(() => clearTimeout(patience));
  });
}
