import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import sunnyOutline from 'ionicons-svg/sunny-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import type { ChoiceButton } from '@shared/components/modal/modal-buttons';
import type { Translate } from '@shared/type/translate';

/** The three modes of a load. Every controller has names of its own for them. */
export function onAutomaticOff(translate: Translate, on: string, automatic: string, off: string): ChoiceButton[] {
  addIcons({ powerOutline, sunnyOutline });
  return [
    { name: translate.instant('General.on'), value: on, icon: { name: 'power-outline', color: 'success' } },
    { name: translate.instant('General.automatic'), value: automatic, icon: { name: 'sunny-outline', color: 'primary' } },
    { name: translate.instant('General.off'), value: off, icon: { name: 'power-outline', color: 'danger' } },
  ];
}
