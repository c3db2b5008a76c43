/*
 * Builds a popup with a translated title and one explaining line, without using configuration or
 * role.
 */
import { generatedModal } from '@shared/components/modal/generated-modal';

export default generatedModal({
  generateView: (_config, _role, translate) => ({
    title: translate.instant('General.selfConsumption'),
    lines: [{ type: 'info-line', name: translate.instant('Edge.Index.Widgets.selfconsumptionInfo') }],
  }),
});
