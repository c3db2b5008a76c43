/**
 * An address that a site has named, if it is that of a web page. Anything else could run with the user's login. Without a base, it has to
 * name its host itself.
 */
export function toWebAddress(address: unknown, base?: string): URL | null {
  const url = typeof address === 'string' ? parse(address, base) : null;
  return url?.protocol === 'https:' || url?.protocol === 'http:' ? url : null;
}

/** As `URL.parse` does, which old tablets don't have. */
function parse(address: string, base?: string): URL | null {
  try {
    return new URL(address, base);
  } catch {
    return null;
  }
}
