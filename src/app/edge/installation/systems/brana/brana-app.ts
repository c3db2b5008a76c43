import type { AppProperties } from '@shared/jsonrpc/app-manager';
import { GridMeterCategory } from '@shared/type/meter';
import type { AbstractIbn } from '../../abstract-ibn';
import { FeedInSetting, FeedInType } from '../../enums';
import { getSafetyCountry } from '../../tables';
import type { BranaFacts } from './brana-facts';

// The properties of a Brana's app, from the installer's answers. One that has no meaning with these answers is left out.

export function commonBranaProperties(ibn: AbstractIbn): AppProperties {
  const { feedInType, maximumFeedInPower, feedInSetting, fixedPowerFactor, naProtection = false } = ibn.feedInLimitation;
  const { isEnabled = false, isReserveSocEnabled = false, value } = ibn.emergencyReserve ?? {};
  const safetyCountry = getSafetyCountry(ibn.country);
  return {
    ...(safetyCountry && { SAFETY_COUNTRY: safetyCountry }),
    ...(feedInType === FeedInType.DYNAMIC_LIMITATION && { MAX_FEED_IN_POWER: maximumFeedInPower }),
    FEED_IN_SETTING: (feedInSetting === FeedInSetting.FixedPowerFactor ? fixedPowerFactor : feedInSetting) ?? FeedInSetting.Undefined,
    HAS_EMERGENCY_RESERVE: isEnabled,
    ...(isEnabled && { EMERGENCY_RESERVE_ENABLED: isReserveSocEnabled }),
    ...(isReserveSocEnabled && { EMERGENCY_RESERVE_SOC: value }),
    ...(ibn.batteryInverter?.shadowManagementDisabled && { SHADOW_MANAGEMENT_DISABLED: true }),
    HAS_ESS_LIMITER_14A: ibn.isController14aActivated,
    NA_PROTECTION_ENABLED: naProtection,
  };
}

export function feedInAndMeterProperties({ feedInLimitation, energyFlowMeter }: AbstractIbn): AppProperties {
  return {
    FEED_IN_TYPE: feedInLimitation.feedInType,
    GRID_METER_CATEGORY: energyFlowMeter?.meter,
    ...(energyFlowMeter?.meter === GridMeterCategory.COMMERCIAL_METER && { CT_RATIO_FIRST: energyFlowMeter.value }),
  };
}

/** The first generation's app knows one meter only, and has a flag of its own for the ripple-control receiver, spelled so. */
export function firstGenerationProperties({ feedInLimitation: { feedInType } }: AbstractIbn): AppProperties {
  return feedInType === FeedInType.EXTERNAL_LIMITATION ? { RIPPLE_CONTROL_RECEIVER_ACTIV: true } : { FEED_IN_TYPE: feedInType };
}

export function inputProperties({ inputs, pv }: AbstractIbn, { inputStyle }: BranaFacts): AppProperties {
  const properties: AppProperties = {};
  for (const input of inputs) {
    const names = inputStyle.propertyNames(input);
    const { isSelected = false, alias } = pv?.dc[input - 1] ?? {};
    Object.assign(properties, { [names.isSelected]: isSelected }, isSelected && { [names.alias]: alias });
  }
  return properties;
}
