/** A number between 0 and 1 that looks random but is always the same for the same seed and index. */
export function scatter(seed: number, index: number): number {
  let bits = (Math.imul(seed | 0, 0x9e3779b1) ^ Math.imul(index | 0, 0x85ebca6b)) | 0;
  bits = Math.imul(bits ^ (bits >>> 15), 0x2c1b3c6d);
  bits = Math.imul(bits ^ (bits >>> 12), 0x297a2d39);
  return ((bits ^ (bits >>> 15)) >>> 0) / 0x1_0000_0000;
}

/** Swings smoothly between -1 and 1, with a new direction about every `period` milliseconds. */
export function ripple(seed: number, time: number, period: number): number {
  const position = time / period;
  const index = Math.floor(position);
  const part = position - index;
  const weight = part * part * (3 - 2 * part);
  return 2 * (scatter(seed, index) * (1 - weight) + scatter(seed, index + 1) * weight) - 1;
}

/** A stable number for a text, so that each site and each device has a character of its own. */
export function seedOf(text: string): number {
  let seed = 7;
  for (const character of text) {
    seed = (Math.imul(seed, 31) + character.codePointAt(0)!) | 0;
  }
  return seed;
}
