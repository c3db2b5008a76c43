/*
 * Checks that the command builders give null, and no half-built command, as soon as one value
 * fails its pattern.
 */
import { expect, test } from 'vitest';
import { branchCommand, installCommand, pingCommand, versionsCommand } from './shell-commands';

/**
 * Both values pass their patterns, so a null below comes from the one value that a test replaces.
 */
const source = { packageServer: 'https://packages.example.com/', packageKey: 'MFkwEw+/=' };

// The pattern has no m flag, so its end anchor doesn't match before a trailing line break either.
test.each(['1.1.1.1; reboot', 'reboot #1.1.1.1', '1.1.1.1\nreboot', '1.1.1.1\n', '-f 1.1.1.1', '1111.1.1.1', ''])(
  '%j is not pinged',
  ip => {
    expect(pingCommand(ip)).toBeNull();
  },
);

test.each(['main; reboot', 'x" | sh #', '$(reboot)', '`reboot`', 'a b', 'a\nreboot', '-f', "a'", 'a&b'])('%j is no branch', branch => {
  expect(branchCommand(source, branch, false)).toBeNull();
});

test.each([
  '',
  'http://packages.example.com',
  'https://packages.example.com; reboot',
  'https://packages.example.com/$(reboot)',
  'https://a@packages.example.com',
  'https://packages.example.com/\nreboot',
])('nothing is fetched from %j', packageServer => {
  const hostile = { ...source, packageServer };
  expect([versionsCommand(hostile), installCommand(hostile), branchCommand(hostile, 'main', false)]).toEqual([null, null, null]);
});

test.each(['', 'abc; reboot', '-n'])('no script is run with the key %j', packageKey => {
  // versionsCommand isn't asked here: it runs no script and checks the address alone.
  expect([installCommand({ ...source, packageKey }), branchCommand({ ...source, packageKey }, 'main', false)]).toEqual([null, null]);
});
