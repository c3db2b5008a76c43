/*
 * Checks that blanks around both values go while those inside the password stay, and that without
 * a user name only the password is sent.
 */
import { expect, test } from 'vitest';
import { preprocessCredentials } from './credentials';

test.each([
  { typed: [' Se Cret ', ' Olga@Example.com '], sent: { username: 'olga@example.com', password: 'Se Cret' } },
  { typed: ['secret', ''], sent: { password: 'secret' } },
  { typed: ['secret'], sent: { password: 'secret' } },
])('$typed is sent as $sent', ({ typed: [password, username], sent }) => {
  expect(preprocessCredentials(password, username)).toEqual(sent);
});
