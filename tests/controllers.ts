// What the roads through the controllers' cards and popups do again and again, in German.
import type { Page } from '@playwright/test';
import { expect, type Site } from './site.ts';

export const card = (page: Page, alias: string) => page.locator(`.card:has(h2:text-is("${alias}"))`);
export const popup = (page: Page) => page.locator('ion-modal .popup');
export const field = (page: Page, name: string) => popup(page).getByLabel(name, { exact: true });
export const choose = (page: Page, name: string) => popup(page).locator('ion-segment-button', { hasText: name }).last().click();
export const apply = (page: Page) => popup(page).getByRole('button', { name: 'Übernehmen' });
export const toast = (page: Page, text: string) => expect(page.locator('ion-toast', { hasText: text }).last()).toBeAttached();

export async function open(page: Page, alias: string): Promise<void> {
  await card(page, alias).click();
  await expect(popup(page).getByRole('heading', { name: alias })).toBeVisible();
}

export async function close(page: Page): Promise<void> {
  await popup(page).getByRole('button', { name: 'Schließen' }).click();
  await expect(popup(page)).toHaveCount(0);
}

export async function fill(page: Page, entries: Record<string, string>): Promise<void> {
  for (const [name, text] of Object.entries(entries)) {
    await field(page, name).fill(text);
  }
}

/** Each request as its component and its properties, in their order. */
export async function writes(site: Site): Promise<unknown[]> {
  return (await site.log({ dir: 'in', method: 'updateComponentConfig' })).map(({ text }) => {
    const { componentId, properties } = JSON.parse(text).params.payload.params;
    return [componentId, ...properties.map(({ name, value }: { name: string; value: unknown }) => [name, value])];
  });
}

/** Drags a slider's knob to a part of its way, from 0 to 1. `whileHeld` happens there, before it is let go. */
export async function drag(page: Page, name: string, to: number, knob = 0, whileHeld?: () => Promise<unknown>): Promise<void> {
  const slider = popup(page)
    .last()
    .locator('ion-range')
    .filter({ has: page.getByRole('slider', { name }) });
  await slider.getByRole('slider').nth(knob).hover();
  const { x, y, width, height } = (await slider.locator('.range-slider').boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + to * width, y + height / 2, { steps: 5 });
  await whileHeld?.();
  await page.mouse.up();
}

/** For a moment, two buttons are: expect a list of one. */
export const chosen = (page: Page) => popup(page).locator('.segment-button-checked');

/** Waits until the client is back on its site after the first break of the connection. */
export async function reconnected(site: Site): Promise<void> {
  const [, { seq }] = await site.log({ dir: 'in', method: 'authenticateWithToken', count: 2, waitMs: 20_000 });
  await site.log({ dir: 'out', method: 'getEdgeConfig', after: seq, count: 1, waitMs: 20_000 });
}

/** Taps beside the time wheels. While they still unfold, the kit takes no tap there. */
export async function closeWheels(page: Page): Promise<void> {
  await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('ion-popover')).toHaveCount(0);
}
