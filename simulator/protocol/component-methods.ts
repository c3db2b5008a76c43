import { APP_MANAGER } from './components/app-manager.ts';
import { COMPONENT_MANAGER } from './components/component-manager.ts';
import { EVSE } from './components/evse.ts';
import { HOST } from './components/host.ts';
import { MODBUS_API } from './components/modbus-api.ts';
import { OAUTH } from './components/oauth.ts';
import { TARIFF } from './components/tariff.ts';
import type { EdgeMethod } from './edge-method.ts';

/** What single components of an Edge answer: by component id, or by factory for all its components. */
export const COMPONENT_METHODS: Record<string, Record<string, EdgeMethod>> = {
  _appManager: APP_MANAGER,
  _componentManager: COMPONENT_MANAGER,
  _host: HOST,
  _oauth2: OAUTH,
  'Controller.Api.ModbusRtu.ReadOnly': MODBUS_API,
  'Controller.Api.ModbusTcp.ReadOnly': MODBUS_API,
  'Controller.Api.ModbusTcp.ReadWrite': MODBUS_API,
  'Controller.Ess.Time-Of-Use-Tariff': TARIFF,
  'Controller.Ess.Time-Of-Use-Tariff.Discharge': TARIFF,
  'Evse.Controller.Single': EVSE,
};
