import { DAY, HOUR } from './calendar.ts';
import { ripple, scatter } from './ripple.ts';

const LATITUDE = (49 * Math.PI) / 180;
const LONGITUDE_HOURS = 12 / 15;

/** Where the sun stands: sine of its height, and its direction from south (west positive), in radians. */
export function sunAt(time: number): { height: number; direction: number } {
  const dayOfYear = (time / DAY) % 365.2425;
  const declination = -0.409 * Math.cos((2 * Math.PI * (dayOfYear + 10)) / 365.2425);
  const hour = (time / HOUR + LONGITUDE_HOURS) % 24;
  const angle = ((hour - 12) / 12) * Math.PI;
  const height = Math.sin(LATITUDE) * Math.sin(declination) + Math.cos(LATITUDE) * Math.cos(declination) * Math.cos(angle);
  const direction = Math.atan2(Math.sin(angle), Math.cos(angle) * Math.sin(LATITUDE) - Math.tan(declination) * Math.cos(LATITUDE));
  return { height, direction };
}

/** Share of the sunlight that the clouds let through, 0 to 1: each day has its weather, each quarter of an hour its clouds. */
export function clearness(weather: number, time: number): number {
  const day = Math.floor(time / DAY);
  const fair = 0.15 + 0.75 * scatter(weather, day);
  const clouds = (1 - fair) * ripple(weather + 1, time, HOUR / 4);
  return Math.min(1, Math.max(0.12, fair + clouds));
}

export interface PanelField {
  /** Power in full sun, W. */
  peak: number;
  /** Direction from south in degrees, west positive. */
  direction?: number;
}

const TILT = (32 * Math.PI) / 180;

/** What a field of panels yields, W. */
export function panelPower(field: PanelField, sun: ReturnType<typeof sunAt>, clear: number): number {
  if (sun.height <= 0) {
    return 0;
  }
  const across = Math.sqrt(1 - sun.height ** 2) * Math.cos(sun.direction - ((field.direction ?? 0) * Math.PI) / 180);
  const facing = Math.max(0, sun.height * Math.cos(TILT) + across * Math.sin(TILT));
  const air = 1 - Math.exp(-sun.height / 0.25);
  return field.peak * air * (clear * facing * 0.9 + 0.1 * sun.height);
}
