/*
 * Calls presentAlert with a fake controller and checks what reaches it, so no popup is drawn.
 */
import type { AlertController } from '@ionic/angular/alert-controller';
import { expect, test, vi } from 'vitest';
import { presentAlert } from './present-alert';

/**
 * Gives back the key itself, so the expected button text below is a key.
 */
const translate = { instant: (key: string) => key };

test('whoever is asked to confirm can always cancel', async () => {
  const present = vi.fn();
  const create = vi.fn().mockResolvedValue({ present });
  const restart = { text: 'Restart', handler: () => undefined };

  await presentAlert({ create } as unknown as AlertController, translate, { message: 'Really?', buttons: [restart], cssClass: 'mine' });

  // The cancel button comes first, and the caller's 'mine' gives way to the fixed class.
  expect(create).toHaveBeenCalledWith({
    message: 'Really?',
    buttons: [{ text: 'General.cancel', role: 'cancel' }, restart],
    cssClass: 'alertController',
  });
  expect(present).toHaveBeenCalledOnce();
});

test('a question without an answer is not asked', async () => {
  const create = vi.fn();
  await expect(presentAlert({ create } as unknown as AlertController, translate, { message: 'Really?' })).rejects.toThrow(
    'Confirmation button is missing',
  );
  // The refusal must come before anything is created.
  expect(create).not.toHaveBeenCalled();
});
