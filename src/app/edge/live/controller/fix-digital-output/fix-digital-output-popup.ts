import { generatedModal } from '@shared/components/modal/generated-modal';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { ChannelAddress } from '@shared/type/channel-address';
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
        channel: component && new ChannelAddress(component.id, '_PropertyIsOn'),
      },
    ],
  }),

  // The site takes a number, and may tell a flag.
  controls: { isOn: { toField: ({ isOn }) => (isOn == null ? null : Number(isOn)) } },
});
