/** Whether a shown value says "nothing": a missing one or zero, with or without a unit. */
export function isIdle(text: unknown): boolean {
  return /^(?:$|[-0](?!.*[1-9]))/.test(String(text ?? ''));
}
