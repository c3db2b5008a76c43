import type { Translate } from '@shared/type/translate';
import { AbstractIbn } from './abstract-ibn';
import { SystemId, View } from './enums';

/** Only the first three are ever shown. The others make the progress bar start as it will go on. */
const VIEWS = [
  View.PreInstallation,
  View.PreInstallationUpdate,
  View.ConfigurationSystem,
  View.ProtocolInstaller,
  View.ProtocolCustomer,
  View.ProtocolSystem,
  View.ConfigurationEmergencyReserve,
  View.ConfigurationLineSideMeterFuse,
  View.ProtocolPv,
  View.ProtocolFeedInLimitation,
  View.ConfigurationSummary,
  View.ConfigurationExecute,
  View.ProtocolSerialNumbers,
  View.Completion,
];

function unknownSystem(): never {
  throw new Error('This is General Ibn, Method not implemented.');
}

/** The model until a system has been chosen. */
export class GeneralIbn extends AbstractIbn {
  readonly systemId = SystemId.GENERAL;

  readonly getSystemVariantFields = unknownSystem;
  readonly getFeedInLimitFields = unknownSystem;
  readonly addSystemSpecificFields = unknownSystem;
  readonly setRequiredControllers = unknownSystem;
  readonly getComponentConfigurator = unknownSystem;
  readonly getPreSettingInformationFromEdge = unknownSystem;
  readonly getPreSettingsFields = unknownSystem;
  readonly getSerialNumbersFromEdge = unknownSystem;
  readonly getSerialNumberFields = unknownSystem;
  readonly fillSerialNumberForms = unknownSystem;
  readonly getProtocol = unknownSystem;

  constructor(translate: Translate) {
    super(VIEWS, translate);
  }

  /** The place of the last step that this model can show. */
  get indexOfChoice(): number {
    return this.views.indexOf(View.ConfigurationSystem);
  }
}
