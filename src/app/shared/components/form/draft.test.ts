/*
 * Merges a user's edits with what others have stored meanwhile, first through `rebase` on plain
 * records, then through whole saves of a `Draft`. The last test depends on its order: each step
 * starts from the model and the stored record that the step before left behind.
 */
import { expect, test, vi } from 'vitest';
import { ConnectionLostError, NOT_SENT } from '@shared/jsonrpc/base';
import { Draft, rebase } from './draft';

test.each([
  // before, the user's, the site's, both
  ['both add', 'a b', 'a b c', 'a b d', 'a b d c'],
  ['both add the same', 'a', 'a c', 'a c', 'a c'],
  ['he adds before, they add behind', 'a b', 'c a b', 'a b d', 'c a b d'],
  ['he removes, they add', 'a b', 'b', 'a b c', 'b c'],
  ['he adds, they remove', 'a b', 'a b c', 'b', 'b c'],
  ['he moves, they add and remove', 'a b c', 'c b a', 'a d b', 'd b a'],
  ['they move, he adds', 'a b', 'a b c', 'b a', 'b a c'],
])('a list of ids or addresses when %s', (_, before, edited, present, expected) => {
  // Both names match the pattern for sets, so the lists merge entry by entry instead of one
  // replacing the other.
  const record = (entries: string) => ({ 'evcs.ids': entries.split(' '), addressesList: entries.split(' ') });
  expect(rebase(record(before), record(edited), record(present))).toEqual(record(expected));
});

test('a record keeps what others have changed, but not one half of what belongs together', () => {
  const before = { alias: 'A', ip: '10.0.0.2', gateway: '10.0.0.1', dns: null, topics: ['x'] };
  const present = { alias: 'B', ip: '10.9.0.2', gateway: '10.9.0.1', topics: ['x', 'y'] };
  expect(rebase(before, { ...before, gateway: '10.0.0.9', topics: ['x', 'z'] }, present, ['ip', 'gateway'])).toEqual({
    alias: 'B',
    ip: '10.0.0.2',
    gateway: '10.0.0.9',
    topics: ['x', 'z'],
  });
});

test('what is lost before the change is not called uncertain; what is typed during a save is still to be saved', async () => {
  const draft = new Draft({ name: 'A', power: 1, topics: ['x'] });
  const write = vi.fn(async (wanted: object) => {
    draft.model().power = 3;
    return wanted as typeof before;
  });
  const before = { name: 'A', power: 2, topics: ['x'] };
  draft.model().name = 'mine';
  await expect(draft.save(() => Promise.reject(new ConnectionLostError('1')), write)).rejects.toBe(NOT_SENT);
  expect(write).not.toHaveBeenCalled();
  await draft.save(async () => before, write);
  expect(write).toHaveBeenCalledWith({ ...before, name: 'mine' });
  // As the form does it: in place.
  draft.model().topics.push('y');
  expect(draft.model()).toEqual({ name: 'mine', power: 3, topics: ['x', 'y'] });
  // `name` now equals what `write` returned. `power` went out as 2 and became 3 during the write.
  // The pushed 'y' shows only because the stored record is a clone that shares no list with the
  // model.
  expect(['name', 'power', 'topics'].map(name => draft.isChanged(name))).toEqual([false, true, true]);
});
