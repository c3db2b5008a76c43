const LIFETIME_S = 365 * 24 * 60 * 60;

/** The login token, kept by the browser in the cookie "token". */
export function readToken(): string {
  const cookie = document.cookie.split('; ').find(entry => entry.startsWith('token='));
  try {
    return decodeURIComponent(cookie?.slice('token='.length) ?? '');
  } catch {
    // Not one that this client has written.
    return '';
  }
}

export function storeToken(token: string): void {
  write(encodeURIComponent(token), LIFETIME_S);
}

export function deleteToken(): void {
  write('', 0);
}

function write(value: string, maxAge: number): void {
  const secure = location.protocol === 'https:' ? '; Secure' : '';
  document.cookie = `token=${value}; Max-Age=${maxAge}; Path=/; SameSite=Strict${secure}`;
}
