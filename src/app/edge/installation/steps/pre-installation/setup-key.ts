/** The key as it is printed: four groups of four, in upper case. A dash that has just been typed stays. */
export function maskKey(typed: string): string {
  const text = typed.replace(/\s/g, '').slice(0, 19);
  const groups =
    text
      .replaceAll('-', '')
      .slice(0, 16)
      .match(/.{1,4}/g) ?? [];
  return groups.join('-').toUpperCase() + (text.endsWith('-') ? '-' : '');
}

/** Where the caret belongs in the masked text, so that a slip in the middle of the key can be mended there. */
export function caretAfterMask(typed: string, caret: number): number {
  return caret === typed.length ? maskKey(typed).length : maskKey(typed.slice(0, caret)).replace(/-$/, '').length;
}
