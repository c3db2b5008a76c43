import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import sunnyOutline from 'ionicons-svg/sunny-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import type { ChoiceButton } from '@shared/components/modal/modal-buttons';
import { AUTOMATIC, MANUALLY, OFF, ON } from '@shared/edge/modes';
import type { Translate } from '@shared/type/translate';

const MODES = {
  on: { ...ON, icon: { name: 'power-outline', color: 'success' } },
  manually: { ...MANUALLY, icon: { name: 'power-outline', color: 'success' } },
  automatic: { ...AUTOMATIC, icon: { name: 'sunny-outline', color: 'primary' } },
  off: { ...OFF, icon: { name: 'power-outline', color: 'danger' } },
};

type Mode = keyof typeof MODES;

/** The modes that a controller offers, in the order given. They look alike everywhere, but each controller has values of its own for them. */
export function modeButtons(translate: Translate, values: Partial<Record<Mode, ChoiceButton['value']>>): ChoiceButton[] {
  addIcons({ powerOutline, sunnyOutline });
  return Object.entries(values).map(([mode, value]) => {
    const { text, icon } = MODES[mode as Mode];
    return { name: translate.instant(text), value, icon };
  });
}
