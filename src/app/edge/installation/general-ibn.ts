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

/** Until a system has been chosen there is nothing that could be asked about it. */
export class GeneralIbn extends AbstractIbn {
  readonly systemId = SystemId.GENERAL;
  readonly answers = { showViewCount: false };

  constructor(translate: Translate) {
    super(VIEWS, translate);
  }

  /** The place of the last step that this model can show. */
  get indexOfChoice(): number {
    return this.views.indexOf(View.ConfigurationSystem);
  }
}
