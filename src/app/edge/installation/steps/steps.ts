import type { Type } from '@angular/core';
import { View } from '../enums';
import { ProtocolAvuBoxComponent } from './avu-box/protocol-avu-box';
import { ProtocolChecklistComponent } from './checklist/protocol-checklist';
import { CompletionComponent } from './completion/completion';
import { ProtocolCustomerComponent } from './customer/protocol-customer';
import { ConfigurationEmergencyReserveComponent } from './emergency-reserve/configuration-emergency-reserve';
import { ConfigurationEnergyFlowMeterComponent } from './energy-flow-meter/configuration-energy-flow-meter';
import { ConfigurationEssLimiter14aComponent } from './ess-limiter-14a/configuration-ess-limiter-14a';
import { ConfigurationExecuteComponent } from './execute/configuration-execute';
import { ProtocolFeedInLimitationComponent } from './feed-in-limitation/protocol-feed-in-limitation';
import { ConfigurationGridSettingComponent } from './grid-setting/configuration-grid-setting';
import { ProtocolInstallerComponent } from './installer/protocol-installer';
import { ConfigurationLineSideMeterFuseComponent } from './line-side-meter-fuse/configuration-line-side-meter-fuse';
import { ProtocolSystemComponent } from './location/protocol-system';
import { ConfigurationMaxilModbuBridgeComponent } from './modbus-bridge/configuration-maxil-modbusbridge';
import { ConfigurationMpptSelectionComponent } from './mppt-selection/configuration-mppt-selection';
import { PreInstallationComponent } from './pre-installation/pre-installation';
import { ProtocolPvComponent } from './pv/protocol-pv';
import { ProtocolSerialNumbersComponent } from './serial-numbers/protocol-serial-numbers';
import { ConfigurationSubSystemComponent } from './sub-system/configuration-sub-system';
import { ConfigurationSummaryComponent } from './summary/configuration-summary';
import { ConfigurationSystemVariantComponent } from './system-variant/configuration-system-variant';
import { ConfigurationSystemComponent } from './system/configuration-system';
import { PreInstallationUpdateComponent } from './update/pre-installation-update';
import type { Step } from './step';

/** The screen of each step. Which of them an installer sees, and in which order, is the model's to say. */
export const STEPS: Record<View, Type<Omit<Step, 'ibn'>>> = {
  [View.PreInstallation]: PreInstallationComponent,
  [View.PreInstallationUpdate]: PreInstallationUpdateComponent,
  [View.ConfigurationSystem]: ConfigurationSystemComponent,
  [View.ConfigurationSubSystem]: ConfigurationSubSystemComponent,
  [View.ConfigurationSystemVariant]: ConfigurationSystemVariantComponent,
  [View.ProtocolAvuBox]: ProtocolAvuBoxComponent,
  [View.ProtocolInstaller]: ProtocolInstallerComponent,
  [View.ProtocolCustomer]: ProtocolCustomerComponent,
  [View.ProtocolSystem]: ProtocolSystemComponent,
  [View.ConfigurationEssLimiter14aComponent]: ConfigurationEssLimiter14aComponent,
  [View.ConfigurationEmergencyReserve]: ConfigurationEmergencyReserveComponent,
  [View.ConfigurationEnergyFlowMeter]: ConfigurationEnergyFlowMeterComponent,
  [View.ConfigurationLineSideMeterFuse]: ConfigurationLineSideMeterFuseComponent,
  [View.ConfigurationMaxilModbuBridge]: ConfigurationMaxilModbuBridgeComponent,
  [View.ConfigurationMpptSelection]: ConfigurationMpptSelectionComponent,
  [View.ProtocolPv]: ProtocolPvComponent,
  [View.ProtocolFeedInLimitation]: ProtocolFeedInLimitationComponent,
  [View.ConfigurationGridSetting]: ConfigurationGridSettingComponent,
  [View.ConfigurationSummary]: ConfigurationSummaryComponent,
  [View.ConfigurationExecute]: ConfigurationExecuteComponent,
  [View.ProtocolSerialNumbers]: ProtocolSerialNumbersComponent,
  [View.ProtocolChecklist]: ProtocolChecklistComponent,
  [View.Completion]: CompletionComponent,
};
