import { environment } from '@environments/environment';
import type { Translate } from '@shared/type/translate';
import type { Address } from './backend';
import { JsonrpcRequest } from './base';

/** What a line of the setup protocol belongs to. */
export enum Category {
  LINE_SIDE_METER_FUSE_MAXIL,
  LINE_SIDE_METER_FUSE_BRANA,
  FEED_IN_MANAGEMENT,
  ADDITIONAL_AC_PRODUCERS,
  EMS_DETAILS,
  EMERGENCY_RESERVE,
  DC_PV_INSTALLATION,
  GENERAL,
  INSTALLER,
  CUSTOMER,
  BATTERY_LOCATION,
  BATTERY,
  INVERTER,
  PRODUCER,
  EMS_BOX_LABEL_BRANA,
  EMS_BOX_LABEL_LUMBREL,
  GRID,
  AVU,
}

const CATEGORY_TITLES: Record<Category, string> = {
  [Category.LINE_SIDE_METER_FUSE_MAXIL]: 'INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.TITLE_MAXIL',
  [Category.LINE_SIDE_METER_FUSE_BRANA]: 'INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.TITLE_BRANA',
  [Category.FEED_IN_MANAGEMENT]: 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.TITLE',
  [Category.ADDITIONAL_AC_PRODUCERS]: 'INSTALLATION.PROTOCOL_PV.ADDITIONAL_GENERATOR',
  [Category.EMS_DETAILS]: 'Edge.title',
  [Category.EMERGENCY_RESERVE]: 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.TITLE',
  [Category.DC_PV_INSTALLATION]: 'INSTALLATION.PROTOCOL_PV.TITLE_DC',
  [Category.GENERAL]: 'INSTALLATION.CONFIGURATION_SUMMARY.GENERAL',
  [Category.INSTALLER]: 'INSTALLATION.CONFIGURATION_SUMMARY.INSTALLER',
  [Category.CUSTOMER]: 'INSTALLATION.CONFIGURATION_SUMMARY.CUSTOMER',
  [Category.BATTERY_LOCATION]: 'INSTALLATION.CONFIGURATION_SUMMARY.BATTERY_LOCATION',
  [Category.BATTERY]: 'INSTALLATION.CONFIGURATION_SUMMARY.BATTERY',
  [Category.INVERTER]: 'INSTALLATION.CONFIGURATION_SUMMARY.INVERTER',
  [Category.PRODUCER]: 'INSTALLATION.CONFIGURATION_SUMMARY.PRODUCER',
  [Category.EMS_BOX_LABEL_BRANA]: 'INSTALLATION.PROTOCOL_SERIAL_NUMBERS.EMS_BOX_BRANA',
  [Category.EMS_BOX_LABEL_LUMBREL]: 'INSTALLATION.PROTOCOL_SERIAL_NUMBERS.EMS_BOX_LUMBREL',
  [Category.GRID]: 'INSTALLATION.CONFIGURATION_SUMMARY.ENERGY_FLOW_METER.LABEL',
  [Category.AVU]: 'INSTALLATION.PROTOCOL_AVU_BOX.LABEL',
};

export function toTranslatedString(category: Category, translate: Translate): string | undefined {
  const key = CATEGORY_TITLES[category];
  return key && translate.instant(key, { edgeShortName: environment.edgeShortName });
}

export class GetEmsTypeRequest extends JsonrpcRequest<{ edgeId: string }, { emsType?: string | null }> {
  static readonly METHOD = 'getEmsType';
  constructor(params: { edgeId: string }) {
    super(GetEmsTypeRequest.METHOD, params);
  }
}

/** Claims a new Edge by the key on its box. */
export class AddEdgeToUserRequest extends JsonrpcRequest<
  { setupPassword: string },
  { edge: { id: string; comment: string; producttype: string; version: string; online: boolean }; serialNumber?: string }
> {
  static readonly METHOD = 'addEdgeToUser';
  constructor(params: { setupPassword: string }) {
    super(AddEdgeToUserRequest.METHOD, params);
  }
}

export class GetLatestSetupProtocolCoreInfoRequest extends JsonrpcRequest<
  { edgeId: string },
  { setupProtocolId?: string; createDate?: string }
> {
  static readonly METHOD = 'getLatestSetupProtocolCoreInfo';
  constructor(params: { edgeId: string }) {
    super(GetLatestSetupProtocolCoreInfoRequest.METHOD, params);
  }
}

/** The answer's `payload` is a PDF as Base64 text. */
export class GetSetupProtocolRequest extends JsonrpcRequest<{ setupProtocolId?: string }, { payload?: string }> {
  static readonly METHOD = 'getSetupProtocol';
  constructor(params: { setupProtocolId?: string }) {
    super(GetSetupProtocolRequest.METHOD, params);
  }
}

/** The same as data. What it takes is up to the caller. */
export class GetSetupProtocolDataRequest extends JsonrpcRequest {
  static readonly METHOD = 'getSetupProtocolData';
  constructor(params: object) {
    super(GetSetupProtocolDataRequest.METHOD, params);
  }
}

/** What wasn't answered is left out. */
export interface ProtocolPerson {
  firstname?: string;
  lastname?: string;
  email?: string;
  phone?: string;
  address: Partial<Address>;
  company?: { name?: string };
}

export interface SetupProtocol<C = Category> {
  qimo: { id: string };
  installer: { firstname?: string; lastname?: string };
  customer: ProtocolPerson;
  oem: string;
  location?: ProtocolPerson;
  items: { category: C; name: string; value: string | undefined }[];
  lots: { category: string; name: string; serialNumber: string }[];
}

export class SubmitSetupProtocolRequest extends JsonrpcRequest<
  { protocol: SetupProtocol<string | undefined> },
  { setupProtocolId: string }
> {
  static readonly METHOD = 'submitSetupProtocol';
  constructor(params: { protocol: SetupProtocol<string | undefined> }) {
    super(SubmitSetupProtocolRequest.METHOD, params);
  }

  /** The protocol is read by people: its categories travel as texts in the installer's language. */
  static translateFrom(protocol: SetupProtocol, translate: Translate): SubmitSetupProtocolRequest {
    const items = protocol.items.map(item => ({ ...item, category: toTranslatedString(item.category, translate) }));
    return new SubmitSetupProtocolRequest({ protocol: structuredClone({ ...protocol, items }) });
  }
}
