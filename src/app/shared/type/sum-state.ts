/** How a site is as a whole, as the Backend tells it in the list of sites. */
export enum SumState {
  OK = 'OK',
  INFO = 'INFO',
  WARNING = 'WARNING',
  FAULT = 'FAULT',
}
