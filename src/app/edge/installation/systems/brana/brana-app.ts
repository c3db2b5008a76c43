import type { AppProperties } from '@shared/jsonrpc/app-manager';
import { GridMeterCategory } from '@shared/type/meter';
import { type BranaAnswers, countryOf } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import { getSafetyCountry } from '../../tables';

// The properties of a Brana's app, from the installer's answers. One that has no meaning with these answers is left out.

export function commonBranaProperties(answers: BranaAnswers): AppProperties {
  const { feedInType, maximumFeedInPower, feedInSetting, fixedPowerFactor, naProtection = false } = answers.feedInLimitation;
  const { isEnabled, isReserveSocEnabled = false, value } = answers.emergencyReserve;
  const safetyCountry = getSafetyCountry(countryOf(answers));
  return {
    ...(safetyCountry && { SAFETY_COUNTRY: safetyCountry }),
    ...(feedInType === FeedInType.DYNAMIC_LIMITATION && { MAX_FEED_IN_POWER: maximumFeedInPower }),
    FEED_IN_SETTING: (feedInSetting === FeedInSetting.FixedPowerFactor ? fixedPowerFactor : feedInSetting) ?? FeedInSetting.Undefined,
    HAS_EMERGENCY_RESERVE: isEnabled,
    ...(isEnabled && { EMERGENCY_RESERVE_ENABLED: isReserveSocEnabled }),
    ...(isReserveSocEnabled && { EMERGENCY_RESERVE_SOC: value }),
    ...(answers.batteryInverter.shadowManagementDisabled && { SHADOW_MANAGEMENT_DISABLED: true }),
    HAS_ESS_LIMITER_14A: answers.isController14aActivated,
    NA_PROTECTION_ENABLED: naProtection,
  };
}

export function feedInAndMeterProperties({ feedInLimitation, energyFlowMeter }: BranaAnswers): AppProperties {
  return {
    FEED_IN_TYPE: feedInLimitation.feedInType,
    GRID_METER_CATEGORY: energyFlowMeter.meter,
    ...(energyFlowMeter.meter === GridMeterCategory.COMMERCIAL_METER && { CT_RATIO_FIRST: energyFlowMeter.value }),
  };
}

/** The first generation's app knows one meter only, and has a flag of its own for the ripple-control receiver, spelled so. */
export function firstGenerationProperties({ feedInLimitation: { feedInType } }: BranaAnswers): AppProperties {
  return feedInType === FeedInType.EXTERNAL_LIMITATION ? { RIPPLE_CONTROL_RECEIVER_ACTIV: true } : { FEED_IN_TYPE: feedInType };
}

/** `namesOf` gives what the app calls an input. */
export function inputProperties(
  { pv }: BranaAnswers,
  inputs: readonly number[],
  namesOf: (input: number) => { isSelected: string; alias: string },
): AppProperties {
  const properties: AppProperties = {};
  for (const input of inputs) {
    const names = namesOf(input);
    const { isSelected = false, alias } = pv.dc[input - 1] ?? {};
    Object.assign(properties, { [names.isSelected]: isSelected }, isSelected && { [names.alias]: alias });
  }
  return properties;
}
