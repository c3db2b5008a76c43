import { readFileSync } from 'node:fs';

const TINTS = { sun: ['#fff3cf', '#f5b400'], water: ['#dcf1f7', '#2b9cc0'], leaf: ['#def4e3', '#2fa457'], fire: ['#fde5dc', '#e8673c'] };

/** A picture for an app as a data URL: a sign of the icon kit on a disc. */
export function picture(icon: string, tint: keyof typeof TINTS): string {
  const [ground, disc] = TINTS[tint];
  const sign = readFileSync(new URL(`../../../node_modules/ionicons/dist/svg/${icon}.svg`, import.meta.url), 'utf8');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 200"><rect width="300" height="200" fill="${ground}"/>
    <circle cx="150" cy="100" r="84" fill="${disc}" opacity=".14"/><circle cx="150" cy="100" r="62" fill="${disc}"/>
    ${sign.replace('<svg', '<svg x="114" y="64" width="72" height="72" fill="#fff" color="#fff"')}</svg>`;
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;
}
