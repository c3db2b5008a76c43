/*
 * Describes the Maxil 50 by its starting values, its battery and its components, with the instance
 * itself serving as the answers for the component builder. It leaves out the views for the system
 * variant and the emergency reserve.
 */
import type { Translate } from '@shared/type/translate';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { SystemId, View } from '../../enums';
import type { Battery } from '../battery';
import { ComponentMaxilIbn, viewsWithout } from './component-maxil-ibn';
import { maxil50Battery } from './maxil-batteries';
import { maxil50Components } from './maxil-components';

export class Maxil50Balancing extends ComponentMaxilIbn {
  readonly systemId = SystemId.MAXIL_50_BALANCING;
  /**
   * Equals the largest number of modules per string in the battery description.
   */
  override defaultNumberOfModules = 20;
  override showViewCount = true;

  constructor(translate: Translate) {
    super(viewsWithout(View.ConfigurationSystemVariant, View.ConfigurationEmergencyReserve), translate);
  }

  protected get battery(): Battery {
    return maxil50Battery(this.translate);
  }

  protected getComponents(): ConfigurationObject[] {
    return maxil50Components(this);
  }
}
