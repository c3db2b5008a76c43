import { productOf } from '@environments/products';
import { Role } from '@shared/type/role';

/** Keys of what can be checked at a site that is offline. */
export interface Step {
  readonly header: string;
  readonly description: string;
  readonly children?: readonly Step[];
}

const TEST_CONNECTION = 'OFFLINE.GENERAL.STEP_TEST_WIFI_CONNECTION';
const FIREWALL = step('OFFLINE.DEFAULT.STEP_FIREWALL');

const DEFAULT: Step[] = [
  { header: 'OFFLINE.BRANA_10.STEP_EMS_RESTART.HEADER', description: 'OFFLINE.STEP_EMS_RESTART.DESCRIPTION' },
  step('OFFLINE.DEFAULT.STEP_TEST_WIFI_CONNECTION'),
  FIREWALL,
];

/** The products of this family differ in how their unit is restarted. */
function getBranaSteps(restart: string): Step[] {
  return [
    { header: 'OFFLINE.DEFAULT.STEP_EMS_RESTART.HEADER', description: restart },
    { ...step(TEST_CONNECTION), children: [step(`${TEST_CONNECTION}.CHILD_1`), step(`${TEST_CONNECTION}.CHILD_2`)] },
    FIREWALL,
  ];
}

export function getSteps(producttype: string, role: Role, hasService: boolean): Step[] {
  const restart = productOf(producttype)?.restart;
  const steps = restart ? getBranaSteps(`OFFLINE.${restart}.STEP_EMS_RESTART.DESCRIPTION`) : DEFAULT;
  return [...steps, ...getRoleSpecificSteps(role, hasService)];
}

/** Who installs turns to the maker's service, if there is one, and everybody else to who installed. */
function getRoleSpecificSteps(role: Role, hasService: boolean): Step[] {
  if (!Role.isAtLeast(role, Role.INSTALLER)) {
    return [step('OFFLINE.DEFAULT.STEP_CONTACT_INSTALLER')];
  }
  return hasService ? [step('OFFLINE.DEFAULT.STEP_SERVICE')] : [];
}

function step(key: string): Step {
  return { header: `${key}.HEADER`, description: `${key}.DESCRIPTION` };
}
