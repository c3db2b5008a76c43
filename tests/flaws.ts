import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type axe from 'axe-core';

const KEY_GROUPS = Object.keys(JSON.parse(readFileSync('src/assets/i18n/de.json', 'utf8')));
const AXE = readFileSync('node_modules/axe-core/axe.min.js', 'utf8');
const WCAG = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

/** What a demanding eye, or somebody without one, would complain about on the page as it stands. */
export async function findFlaws(page: Page): Promise<string[]> {
  return [...(await page.evaluate(findFlawsOfLayout, KEY_GROUPS)), ...(await findBarriers(page))];
}

async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(AXE);
  return page.evaluate(async tags => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({
      runOnly: tags,
      iframes: false,
      resultTypes: ['violations'],
    });
    return violations.flatMap(({ id, nodes }) =>
      nodes
        // Inside the kit, out of reach: its list of a single choice, and the buttons of its calendar.
        .filter(({ html }) => id === 'color-contrast' || !/^<ion-list [^>]*ion-select-popover|^<button [^>]*class="calendar-/.test(html))
        .slice(0, 4)
        .map(({ html, any, help }: axe.NodeResult & { help?: string }) => `${id}: ${html.slice(0, 160)} ${any[0]?.message ?? help ?? ''}`),
    );
  }, WCAG);
}

/** Runs in the browser. What is meant to be scrolled sideways, a wide table for example, says so by the class "scrolls-sideways". */
function findFlawsOfLayout(keyGroups: string[]): string[] {
  const flaws = new Set<string>();
  // The kit's calendar is swiped from month to month.
  const sideways = '.scrolls-sideways, .calendar-body';
  const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true, opacityProperty: true });
  const parentOf = (element: Element) => element.assignedSlot ?? element.parentElement ?? (element.getRootNode() as ShadowRoot).host;
  const rawText = new RegExp(`\\b(?:${keyGroups.join('|')})\\.[A-Za-z_]{2,}|\\bundefined\\b|\\bNaN\\b|\\[object |\\{\\{`);

  function checkText(node: Text, owner: Element): void {
    const text = node.data.trim();
    const range = document.createRange();
    range.selectNodeContents(node);
    const box = range.getBoundingClientRect();
    if (!text || box.width === 0) {
      return;
    }
    if (rawText.test(text)) {
      flaws.add(`no text for people: "${text}"`);
    }
    for (let frame: Element | undefined = owner; frame; frame = parentOf(frame)) {
      const { overflowX, overflowY } = getComputedStyle(frame);
      const { left, right, width, height } = frame.getBoundingClientRect();
      // Texts for screen readers alone, and a page's title, which may be of any length.
      if (frame.matches(`${sideways}, ax-header h1`) || (overflowX !== 'visible' && (width <= 1 || height <= 1))) {
        return;
      }
      if ((overflowX !== 'visible' || frame === document.body) && (box.left < left - 1 || box.right > right + 1)) {
        flaws.add(`clipped by ${frame.localName}: "${text}"`);
      } else if (frame === owner && overflowY === 'hidden' && box.height > height + 4) {
        flaws.add(`cut off below: "${text}"`);
      }
    }
    for (const { 0: word, index } of node.data.matchAll(/(?<![\p{L}\d/._:])[a-zäöüß]{2,18}(?![\p{L}\d/_])/giu)) {
      range.setStart(node, index);
      range.setEnd(node, index + word.length);
      if (new Set([...range.getClientRects()].map(({ top }) => Math.round(top))).size > 1) {
        flaws.add(`broken inside the word: "${word}"`);
      }
    }
  }

  function walk(element: Element): void {
    const { overflowX, display } = getComputedStyle(element);
    if (display === 'none') {
      return;
    }
    if (/auto|scroll/.test(overflowX) && element.scrollWidth > element.clientWidth + 1 && !element.matches(`${sideways}, textarea`)) {
      flaws.add(`scrolls sideways: ${element.localName}.${element.className}`);
    }
    for (const node of [...element.childNodes, ...(element.shadowRoot?.childNodes ?? [])]) {
      if (node instanceof Element) {
        walk(node);
      } else if (node instanceof Text && (display === 'contents' || isShown(element))) {
        checkText(node, element);
      }
    }
  }

  walk(document.body);
  if (document.documentElement.scrollWidth > innerWidth) {
    flaws.add('the page scrolls sideways');
  }
  return [...flaws];
}
