/*
 * Describes the calls to the Backend about sites, users and alerting, with the records they carry.
 * Each request class hands its method name and parameters to JsonrpcRequest, which adds a fresh
 * id. The second type argument is the form of the result; where it is left out, the result is
 * unknown. No class here overrides readResult, so answers are passed on unchecked, and the types
 * are a promise of the Backend alone.
 */
import { JsonrpcRequest } from './base';

/** A site as the Backend describes it. */
export interface EdgeRecord {
  readonly id: string;
  readonly comment: string;
  readonly producttype: string;
  readonly version?: string;
  readonly role: string;
  readonly isOnline: boolean;
  readonly lastmessage: string;
  readonly sumState: string;
  /**
   * May be missing or null, so compare with == null to catch both.
   */
  readonly firstSetupProtocol?: string | null;
}

export interface EdgeFilters {
  producttype?: string[];
  sumState?: string[];
  /**
   * Either true or left out: this filter can't ask for the sites that are offline.
   */
  isOnline?: true;
}

export class GetEdgesRequest extends JsonrpcRequest<
  { page: number; query?: string; limit?: number; searchParams?: EdgeFilters },
  { edges: EdgeRecord[] }
> {
  static readonly METHOD = 'getEdges';
  constructor(params: { page: number; query?: string; limit?: number; searchParams?: EdgeFilters }) {
    // The name is read from the class, since "this" can't be used before super() has returned.
    super(GetEdgesRequest.METHOD, params);
  }
}

export class GetEdgeRequest extends JsonrpcRequest<{ edgeId: string }, { edge: EdgeRecord }> {
  static readonly METHOD = 'getEdge';
  constructor(params: { edgeId: string }) {
    super(GetEdgeRequest.METHOD, params);
  }
}

/** From then on the Backend passes on what this Edge tells by itself. */
export class SubscribeEdgesRequest extends JsonrpcRequest<{ edges: string[] }> {
  static readonly METHOD = 'subscribeEdges';
  constructor(params: { edges: string[] }) {
    super(SubscribeEdgesRequest.METHOD, params);
  }
}

export interface Address {
  street: string;
  zip: string;
  city: string;
  country: string;
}

export interface UserInformation {
  firstname: string;
  lastname: string;
  email: string;
  phone: string;
  address: Address;
  company?: { name: string };
}

export class GetUserInformationRequest extends JsonrpcRequest<object, { user: UserInformation }> {
  static readonly METHOD = 'getUserInformation';
  constructor() {
    // An empty object rather than nothing, because JsonrpcMessage.from takes a frame for a request
    // only if it has the key "params".
    super(GetUserInformationRequest.METHOD, {});
  }
}

/**
 * TypeScript refuses a company only in an object literal. A variable of the type UserInformation
 * still fits, with its company in it.
 */
export class SetUserInformationRequest extends JsonrpcRequest<{ user: Omit<UserInformation, 'company'> }> {
  static readonly METHOD = 'setUserInformation';
  constructor(params: { user: Omit<UserInformation, 'company'> }) {
    super(SetUserInformationRequest.METHOD, params);
  }
}

export class UpdateUserLanguageRequest extends JsonrpcRequest<{ language: string }> {
  static readonly METHOD = 'updateUserLanguage';
  constructor(params: { language: string }) {
    super(UpdateUserLanguageRequest.METHOD, params);
  }
}

export class UpdateUserSettingsRequest extends JsonrpcRequest<{ settings: Record<string, unknown> }> {
  static readonly METHOD = 'updateUserSettings';
  constructor(params: { settings: Record<string, unknown> }) {
    super(UpdateUserSettingsRequest.METHOD, params);
  }
}

/** Minutes until a message is sent; 0 or less: none. */
export interface AlertingSetting {
  userLogin: string;
  offlineEdgeDelay: number;
  faultEdgeDelay: number;
  warningEdgeDelay: number;
}

/**
 * The user's own setting comes apart from those of the others, whose list may be missing.
 */
export class GetUserAlertingConfigsRequest extends JsonrpcRequest<
  { edgeId: string },
  { currentUserSettings: AlertingSetting; otherUsersSettings?: AlertingSetting[] }
> {
  static readonly METHOD = 'getUserAlertingConfigs';
  constructor(params: { edgeId: string }) {
    super(GetUserAlertingConfigsRequest.METHOD, params);
  }
}

/**
 * Takes one flat list, unlike the answer above: own and other settings go in together, told apart
 * by userLogin.
 */
export class SetUserAlertingConfigsRequest extends JsonrpcRequest<{ edgeId: string; userSettings: AlertingSetting[] }> {
  static readonly METHOD = 'setUserAlertingConfigs';
  constructor(params: { edgeId: string; userSettings: AlertingSetting[] }) {
    super(SetUserAlertingConfigsRequest.METHOD, params);
  }
}

/**
 * Inherits the optional company, which SetUserInformationRequest leaves out of its type, so a
 * company can be given at registration.
 */
export interface NewUser extends UserInformation {
  password: string;
  confirmPassword: string;
  subscribeNewsletter: boolean;
  /**
   * Narrower than the plain string in EdgeRecord: nobody can register as an administrator through
   * this type.
   */
  role: 'installer' | 'owner';
}

export class RegisterUserRequest extends JsonrpcRequest<{ user: NewUser; oem: string }> {
  static readonly METHOD = 'registerUser';
  constructor(params: { user: NewUser; oem: string }) {
    super(RegisterUserRequest.METHOD, params);
  }
}
