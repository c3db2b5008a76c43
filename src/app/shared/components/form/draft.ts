import { signal } from '@angular/core';
import { ConnectionLostError, LoginEndedError, NOT_SENT } from '@shared/jsonrpc/base';
import { readList } from '@shared/edge/lists';

/** Lists whose entries stand each for itself: two people may add one at the same time. */
const SETS = /[._]ids$|^addressesList$/;

/** A record of the site while the user edits it in a form. A save puts what he has changed on top of what the site holds by then. */
export class Draft<T extends object> {
  /** For the form, which edits it in place. */
  readonly model;

  /** `together`: what makes sense only as one person has chosen it. */
  constructor(
    private stored: T,
    private readonly together: readonly string[] = [],
  ) {
    this.model = signal(structuredClone(stored));
  }

  /** The form has filled in what the site leaves open. That is no change of the user's. */
  begin(): void {
    this.stored = structuredClone(this.model());
  }

  isChanged(name: string): boolean {
    return !isEqual(this.stored, this.model(), name);
  }

  /** Others have changed the record. What the user has changed stays. */
  follow(present: T): void {
    this.takeOver(present, this.stored);
  }

  /** `write` gives what the site holds afterwards. What the user changes until then is still to be saved. */
  async save(read: () => Promise<T>, write: (wanted: T) => Promise<T>): Promise<void> {
    this.takeOver(await read().catch(failBeforeChange), this.stored);
    const sent = structuredClone(this.model());
    this.takeOver(await write(sent), sent);
  }

  private takeOver(stored: T, since: T): void {
    this.model.update(edited => rebase(since, edited, stored, this.together));
    // The form edits lists in place, too.
    this.stored = structuredClone({ ...since, ...stored });
  }
}

/** What the user has changed since `before`, on top of what is there at present. */
export function rebase<T extends object>(before: T, edited: T, present: T, together: readonly string[] = []): T {
  const isChanged = (name: string) => !isEqual(before, edited, name);
  // A DNS server fits any address, so it stands for itself. Only DHCP, which somebody else has switched, leaves no place for it.
  const group = together.filter(name => name !== 'dns' || !isEqual(before, present, 'dhcp'));
  const names = Object.keys({ ...before, ...edited }).filter(name => (group.includes(name) ? group.some(isChanged) : isChanged(name)));
  const [old, mine, theirs] = [before, edited, present] as Record<string, unknown>[];
  const changes = names.map(name => [
    name,
    SETS.test(name) ? rebaseIds(readList(old[name]), readList(mine[name]), readList(theirs[name])) : mine[name],
  ]);
  return { ...present, ...Object.fromEntries(changes) };
}

/** What either of them has removed goes. The order is the user's if he has moved something. */
export function rebaseIds<T>(before: readonly T[], edited: readonly T[], present: readonly T[]): T[] {
  const isKept = (id: T) => !before.includes(id) || (edited.includes(id) && present.includes(id));
  const common = (ids: readonly T[]) => ids.filter(id => before.includes(id) && edited.includes(id));
  const hasMoved = String(common(before)) !== String(common(edited));
  const [leading, other] = hasMoved ? [edited, present] : [present, edited];
  const ids = leading.filter(isKept);
  // Those that only the other list has keep their place before the one that follows them there.
  other.filter(isKept).reduceRight((next: number, id) => {
    const index = ids.indexOf(id);
    if (index < 0) {
      ids.splice(next, 0, id);
    }
    return index < 0 ? next : index;
  }, ids.length);
  return ids;
}

function isEqual(one: object, other: object, name: string): boolean {
  const [text, otherText] = [one, other].map(record => JSON.stringify((record as Record<string, unknown>)[name] ?? null));
  return text === otherText;
}

/** Nothing has left the client yet that could have changed the site. */
function failBeforeChange(failure: unknown): never {
  throw failure instanceof ConnectionLostError && !(failure instanceof LoginEndedError) ? NOT_SENT : failure;
}
