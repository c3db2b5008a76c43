import type { Locator, Page } from '@playwright/test';
import { expect, type Site } from './site.ts';

const MOST_TABS = 120;

export const CUSTOMER = {
  Nachname: 'Sommer',
  Vorname: 'Clara',
  'Straße und Hausnummer': 'Am Hang 7',
  // As a phone's keyboard leaves it.
  Postleitzahl: '94469 ',
  Ort: 'Talheim',
};

/** Somebody who commissions a site, in German and with the keyboard alone. */
export class Installer {
  /** The step on screen. */
  readonly step: Locator;
  private readonly page: Page;
  private readonly site: Site;

  constructor(page: Page, site: Site) {
    this.page = page;
    this.site = site;
    this.step = page.locator('installation-view').filter({ visible: true });
  }

  /** From the list of sites to the first step. */
  async begin(): Promise<void> {
    await this.site.open('/overview', 'installer@example.com');
    await this.addSite();
  }

  async addSite(): Promise<void> {
    await this.page.locator('ax-add-edge button').press('Enter');
    await this.page.locator('ax-add-edge a').first().press('Enter');
  }

  /** Waits for the step with this tag. */
  async at(tag: string): Promise<void> {
    await expect(this.page.locator(`${tag} installation-view`)).toBeVisible();
  }

  async enterKey(key: string): Promise<void> {
    await this.type('Installationsschlüssel', key);
    await this.page.keyboard.press('Enter');
  }

  /** The key, and past the update of a site that needs none. */
  async claim(key: string): Promise<void> {
    await this.enterKey(key);
    await expect(this.step.locator('.up-to-date')).toBeVisible();
    await this.next();
  }

  /** Leaves the step forward. */
  async next(): Promise<void> {
    await this.leaveBy('Weiter');
  }

  /** Leaves the step forward with Enter, and presses it again before anybody has seen the next one. */
  async enterTwice(): Promise<void> {
    await expect(this.step.getByRole('button', { name: 'Weiter' })).toBeEnabled();
    await this.page.evaluate(async () => {
      const enter = () => document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
      enter();
      await new Promise(requestAnimationFrame);
      enter();
    });
  }

  async back(): Promise<void> {
    await this.leaveBy('Zurück');
  }

  /** Answers selection steps, one after the other. */
  async chooseProduct(...names: (string | RegExp)[]): Promise<void> {
    for (const name of names) {
      await this.choose(name);
      await this.next();
    }
  }

  /** The steps of the installer, the customer and the location, which is the customer's address. */
  async people(country = 'Deutschland'): Promise<void> {
    await expect(this.field('Nachname')).not.toBeEmpty();
    await this.next();
    await this.customer(country);
    await this.next();
    await this.tick('an der Adresse des Kunden');
    await this.next();
  }

  async customer(country = 'Deutschland'): Promise<void> {
    await this.at('protocol-customer');
    for (const [label, text] of Object.entries(CUSTOMER)) {
      await this.type(label, text);
    }
    await this.select('Land', country);
    await this.type('E-Mail-Adresse', 'clara@example.com');
    await this.type('E-Mail-Adresse', 'clara@example.com', 1);
    await this.type('Telefonnummer', '+49 991 5550177');
  }

  async confirmSummary(): Promise<void> {
    await this.acceptTerms();
    await this.next();
  }

  async acceptTerms(): Promise<void> {
    await this.at('configuration-summary');
    await this.tick('akzeptiert');
    await this.tick('akzeptiert', 1);
    await this.tick('sind eingeschaltet');
  }

  /** Lets time go by, pause after pause, until the step waits no longer. */
  async sitOut(pauseMs = 15_000): Promise<void> {
    await expect(this.page.locator('ax-doing')).toBeVisible();
    await expect(async () => {
      await this.page.clock.fastForward(pauseMs);
      expect(await this.page.locator('ax-doing').count()).toBe(0);
    }).toPass({ intervals: [50] });
  }

  /** All items of the inverter's checklist, from the top. */
  async tickChecklist(): Promise<void> {
    await this.at('protocol-checklist');
    for (const index of Array(17).keys()) {
      await this.tick('', index);
    }
  }

  /** The input whose label begins so. */
  field(label: string, nth = 0): Locator {
    return this.step
      .locator('input')
      .and(this.page.getByLabel(new RegExp(`^\\s*${label}`)))
      .nth(nth);
  }

  async type(label: string, text: string, nth = 0): Promise<void> {
    await this.tabTo(this.field(label, nth));
    await this.page.keyboard.press('ControlOrMeta+a');
    await (text ? this.page.keyboard.insertText(text) : this.page.keyboard.press('Delete'));
  }

  /** Also unticks, and switches. */
  async tick(label: string, nth = 0): Promise<void> {
    const box = this.step.locator('ion-checkbox, ion-toggle').filter({ hasText: label }).nth(nth);
    await expect(box).toBeEnabled();
    await this.tabTo(box);
    await this.page.keyboard.press('Space');
  }

  /** A radio button. */
  async choose(name: string | RegExp): Promise<void> {
    const radio = this.step.getByRole('radio', { name, exact: true });
    await this.tabTo(this.step.locator('ion-radio-group').filter({ has: this.page.getByRole('radio', { name, exact: true }) }));
    await this.moveTo(radio, 'ArrowDown');
    if (!(await radio.isChecked())) {
      await this.page.keyboard.press('Space');
    }
  }

  /** An option of a list that opens. */
  async select(label: string, option: string, nth = 0): Promise<void> {
    await this.tabTo(this.step.locator('ion-select').filter({ hasText: label }).nth(nth));
    // A list moves the focus twice while it opens: to the chosen option, and in the end to itself. A key before that may go astray.
    const opening = await this.page.evaluateHandle(() => ({
      done: new Promise(resolve => addEventListener('ionAlertDidPresent', () => requestAnimationFrame(resolve), { once: true })),
    }));
    await this.page.keyboard.press('Enter');
    await opening.evaluate(({ done }) => done);
    const list = this.page.locator('ion-alert');
    const radio = list.getByRole('radio', { name: new RegExp(`^\\s*${option}`) }).first();
    await radio.press('Space');
    await expect(radio).toBeChecked();
    await list.getByRole('button', { name: 'OK' }).press('Enter');
    await expect(list).toHaveCount(0);
  }

  async press(button: string): Promise<void> {
    const target = this.step.getByRole('button', { name: button });
    await expect(target).toBeEnabled();
    await this.tabTo(target);
    await this.page.keyboard.press('Enter');
  }

  private async leaveBy(button: string): Promise<void> {
    const progress = this.page.locator('installation .way');
    const before = await progress.textContent();
    await expect(this.step.locator('.spinner')).toHaveCount(0);
    await this.press(button);
    await expect(progress).not.toHaveText(before!);
  }

  private async tabTo(target: Locator): Promise<void> {
    await expect(target).toBeVisible();
    const isAbove = await target.evaluate(element => {
      const place = (element.getRootNode() as ShadowRoot).host ?? element;
      return place.compareDocumentPosition(document.activeElement!) === Node.DOCUMENT_POSITION_FOLLOWING;
    });
    await this.moveTo(target, isAbove ? 'Shift+Tab' : 'Tab');
  }

  private async moveTo(target: Locator, key: string): Promise<void> {
    for (let presses = 0; !(await target.evaluate(element => element.matches(':focus-within'))); presses++) {
      expect(presses, `${key} never reaches ${target}`).toBeLessThan(MOST_TABS);
      await this.page.keyboard.press(key);
    }
  }
}
