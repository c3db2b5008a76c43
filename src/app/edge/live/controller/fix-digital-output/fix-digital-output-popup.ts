import { FormControl, FormGroup } from '@angular/forms';
import { generatedModal } from '@shared/components/modal/generated-modal';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { ChannelAddress } from '@shared/type/channel-address';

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
        buttons: [
          { name: translate.instant('General.on'), value: 1, icon: { name: 'power-outline', color: 'success' } },
          { name: translate.instant('General.off'), value: 0, icon: { name: 'power-outline', color: 'danger' } },
        ],
      },
    ],
  }),

  getFormGroup: () => new FormGroup({ isOn: new FormControl<number | null>(null) }),

  getChannelAddresses: component => (component ? [new ChannelAddress(component.id, '_PropertyIsOn')] : []),

  onCurrentData({ allComponents }, form, component) {
    const isOn = allComponents[`${component?.id}/_PropertyIsOn`];
    if (form.pristine && isOn != null) {
      form.setValue({ isOn: Number(isOn) });
    }
  },
});
