/** As the Backend knows them: without blanks around them, the user name in small letters. An Edge asks for a password alone. */
export function preprocessCredentials(password: string, username?: string): { username?: string; password: string } {
  return { ...(username && { username: username.trim().toLowerCase() }), password: password.trim() };
}
