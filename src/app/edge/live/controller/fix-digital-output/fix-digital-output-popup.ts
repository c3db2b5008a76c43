import { generatedModal } from '@shared/components/modal/generated-modal';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { modeButtons } from '../mode-buttons';

export default generatedModal({
  generateView: (_config, _role, translate, component) => ({
    title: component ? METER_ALIAS_OR_ID(component) : '',
    component,
    lines: [
      { type: 'info-line', name: translate.instant('General.mode') },
      {
        type: 'buttons-from-form-control-line',
        name: translate.instant('General.mode'),
        controlName: 'isOn',
        buttons: modeButtons(translate, { on: 1, off: 0 }),
      },
    ],
  }),

  // The site takes a number, and may tell a flag. Where its configuration doesn't name it, the channel does.
  channelIds: ['_PropertyIsOn'],
  controls: {
    isOn: {
      toField({ isOn, _PropertyIsOn }) {
        const stored = isOn ?? _PropertyIsOn;
        return stored == null ? null : Number(stored);
      },
    },
  },
});
