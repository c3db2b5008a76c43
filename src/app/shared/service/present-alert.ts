import type { AlertController } from '@ionic/angular/alert-controller';
import type { Translate } from '@shared/type/translate';

type AlertOptions = NonNullable<Parameters<AlertController['create']>[0]>;

/** Asks the user to confirm. A button to cancel comes by itself, before the caller's own. */
export async function presentAlert(alertController: AlertController, translate: Translate, alertOptions?: AlertOptions): Promise<void> {
  if (!alertOptions?.buttons) {
    throw new Error('Confirmation button is missing');
  }
  const alert = await alertController.create({
    ...alertOptions,
    buttons: [{ text: translate.instant('General.cancel'), role: 'cancel' }, ...alertOptions.buttons],
    cssClass: 'alertController',
  });
  await alert.present();
}
