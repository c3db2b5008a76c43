/** An address that a site has named, if it is that of a web page. Anything else could run with the user's login. */
export function toWebAddress(address: string | undefined): URL | null {
  const url = address && URL.canParse(address) ? new URL(address) : null;
  return url?.protocol === 'https:' || url?.protocol === 'http:' ? url : null;
}
