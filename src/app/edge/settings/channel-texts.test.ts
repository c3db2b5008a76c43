/*
 * Checks row by row how valueText joins number, unit and meaning, including null, and true on a
 * STATE channel, which gets no meaning because it isn't the number 1.
 */
import { expect, test } from 'vitest';
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { valueText } from './channel-texts';

test.each([
  { record: { unit: 'W' }, value: -1, text: '-1\u00a0W' },
  { record: { unit: 'W' }, value: null, text: 'W' },
  { record: { type: 'BOOLEAN' }, value: 0, text: '0 (Off)' },
  { record: { type: 'BOOLEAN', category: 'STATE' }, value: 1, text: '1 (State is SET)' },
  { record: { type: 'BOOLEAN', category: 'STATE' }, value: true, text: 'true' },
  { record: { category: 'ENUM', options: { Ok: 0, Fault: 3 } }, value: 3, text: '3 (Fault)' },
])('$value of $record reads $text', ({ record, value, text }) => {
  // The row's fields override these defaults, which give neither a unit nor a meaning.
  expect(valueText({ type: 'INTEGER', category: 'ARDENIX_TYPE', unit: '', ...record } as ChannelRecord, value)).toBe(text);
});
