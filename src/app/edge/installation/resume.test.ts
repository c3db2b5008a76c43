/*
 * Feeds resume with stored values, whole and broken, and checks which model, site and step come
 * out.
 */
import { expect, test, vi } from 'vitest';
import { commission } from './systems/commissioning.fixture';
import { SystemId } from './enums';
import { resume } from './resume';

const edge = '{"id":"edge7"}';
const ibn = '{"systemId":"Tirvane Brana 20"}';
/**
 * Expected wherever the site or the model can't be read: even a site that was stored correctly is
 * not returned then.
 */
const AFRESH = { systemId: SystemId.GENERAL, edgeId: undefined, index: 0 };

test.each([
  [
    { edge, ibn, viewIndex: '9' },
    { systemId: SystemId.TIRVANE_BRANA_20, edgeId: 'edge7', index: 9 },
  ],
  [
    { edge, viewIndex: '2' },
    { ...AFRESH, edgeId: 'edge7', index: 2 },
  ],
  // Steps that this model cannot show, or that would end the assistant.
  [
    { edge, viewIndex: '3' },
    { ...AFRESH, edgeId: 'edge7' },
  ],
  [
    { edge, ibn, viewIndex: '18' },
    { systemId: SystemId.TIRVANE_BRANA_20, edgeId: 'edge7', index: 0 },
  ],
  [{ ibn, viewIndex: '9' }, AFRESH],
  [{ edge: '{', ibn, viewIndex: '9' }, AFRESH],
  [{ edge, ibn: '{', viewIndex: '9' }, AFRESH],
  [{ edge, ibn: '{"systemId":"constructor"}', viewIndex: '9' }, AFRESH],
])('the store %j goes on with %j', (stored, expected) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  // The fourth argument fills the store, so this has to run before resume reads it. Among the
  // rows, "constructor" stands for a name that plain objects inherit and that must not pass as a
  // system.
  const { translate } = commission(SystemId.GENERAL, {}, {}, stored).ibn;
  const { ibn, edgeId, index } = resume(translate);
  expect({ systemId: ibn.systemId, edgeId, index }).toEqual(expected);
});
