import type { AlertController } from '@ionic/angular/alert-controller';
import type { Translate } from '@shared/type/translate';
import { oneAtATime } from '@shared/utils/one-at-a-time';

type AlertOptions = NonNullable<Parameters<AlertController['create']>[0]>;

/**
 * Asks the user to confirm. A button to cancel comes by itself, before the caller's own. A double tap on what asks brings one question: of
 * two, the second would be answered after the first is done.
 */
export const presentAlert = oneAtATime(async (alertController: AlertController, translate: Translate, alertOptions?: AlertOptions) => {
  if (!alertOptions?.buttons) {
    throw new Error('Confirmation button is missing');
  }
  const alert = await alertController.create({
    ...alertOptions,
    buttons: [{ text: translate.instant('General.cancel'), role: 'cancel' }, ...alertOptions.buttons],
    cssClass: 'alertController',
  });
  await alert.present();
});
