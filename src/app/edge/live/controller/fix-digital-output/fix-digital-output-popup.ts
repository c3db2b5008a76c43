import { FormControl, FormGroup } from '@angular/forms';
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
      },
    ],
  }),

  // Also a site that sends no values has told its configuration.
  getFormGroup: component => new FormGroup({ isOn: new FormControl(toChoice(component?.properties['isOn'])) }),

  getChannelAddresses: component => (component ? [new ChannelAddress(component.id, '_PropertyIsOn')] : []),

  onCurrentData({ allComponents }, form, component) {
    const isOn = toChoice(allComponents[`${component?.id}/_PropertyIsOn`]);
    if (form.pristine && isOn !== null) {
      form.setValue({ isOn });
    }
  },
});

function toChoice(isOn: unknown): number | null {
  return isOn == null ? null : Number(isOn);
}
