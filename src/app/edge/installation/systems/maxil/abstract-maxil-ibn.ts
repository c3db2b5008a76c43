/*
 * Supplies the form fields, summary rows and first answers that Maxil systems share, driven by the
 * facts of the model. The constructor passes the views from those facts to StorageSystemIbn, so
 * the steps follow from them too. The fields describe forms, and the summary later reads the
 * results from this.answers. A subclass can replace the inverter rows and the protocol items.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { GridMeter } from '@shared/type/meter';
import { type Answers, firstAnswers, type SummaryRow, type SummaryTable } from '../../answers';
import { FeedInType, type SystemId } from '../../enums';
import { numberField } from '../../fields';
import { optionsOf } from '../../tables';
import type { Battery } from '../battery';
import { getCommonFeedInLimitsFields } from '../common-fields';
import { addCustomBatteryData, countryRow, type Line, toRows } from '../report';
import { StorageSystemIbn } from '../storage-system-ibn';
import { offeredWith } from '../system-facts';
import { type MaxilFacts, MAXILS } from './maxils';

const FEED_IN = 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT';

/** A storage system for businesses. */
export abstract class AbstractMaxilIbn<Facts extends MaxilFacts = MaxilFacts> extends StorageSystemIbn<Facts> {
  constructor(systemId: SystemId, facts: Facts, translate: Translate) {
    super(systemId, facts, facts.views, translate);
  }

  /**
   * Calls the factory in the facts again on each access, so nothing should be stored on the
   * returned object.
   */
  protected get battery(): Battery {
    return this.facts.battery(this.translate);
  }

  getSubSystemFields(): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.PRODUCT_NAME');
    // Several ids may belong to one sub-system. The Set leaves one option for each, in the order
    // of first appearance.
    const subSystems = new Set(offeredWith(this.getEmsType(), MAXILS).map(id => MAXILS[id].subSystem));
    const options = optionsOf([...subSystems]);
    return [{ key: 'subType', type: 'radio', className: 'line-break', props: { label, options, required: true } }];
  }

  /** Of a sub-system that comes in several ways. */
  getSystemVariantFields(): FormlyFieldConfig[] {
    const variants = Object.entries(MAXILS).filter(([, { subSystem }]) => subSystem === this.facts.subSystem);
    const options = optionsOf(variants.map(([systemId]) => systemId));
    // With a single variant there is nothing to choose, so no field is returned.
    return options.length > 1 ? [{ key: 'system', type: 'radio', className: 'line-break', props: { options, required: true } }] : [];
  }

  /**
   * The rating is typed straight into otherValue, without the select of fixed ratings that
   * ratingFields offers.
   */
  override getLineSideMeterFuseFields(): FormlyFieldConfig[] {
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.${name}`);
    const rating = { label: text('VALUE'), description: text('FIXED_VALUE_DESCRIPTION'), min: 0, required: true };
    return [
      numberField('otherValue', rating, 'onlyPositiveInteger'),
      {
        key: 'meterType',
        type: 'select',
        defaultValue: GridMeter.KDK,
        props: { label: text('METER_LABEL'), options: optionsOf(this.facts.meterTypes), required: true },
      },
    ];
  }

  /** A Maxil has no strings of its own from which a maximum would follow. */
  getFeedInLimitFields(): FormlyFieldConfig[] {
    // The proposal and the default of the field are the same zero and should be changed together.
    this.proposeMaximumFeedIn(0);
    return getCommonFeedInLimitsFields(0, this.facts.maxFeedInLimit, this.facts.feedInTypes, this.translate);
  }

  addSystemSpecificFields(tables: SummaryTable[]): void {
    tables.push(
      { header: Category.BATTERY, rows: addCustomBatteryData(this) },
      { header: Category.INVERTER, rows: this.addCustombatteryInverterData() },
    );
  }

  protected addCustombatteryInverterData(): SummaryRow[] {
    const { feedInType, maximumFeedInPower } = this.answers.feedInLimitation;
    const yes = this.translate.instant('General.yes');
    // Being a Record over FeedInType, this does not compile until a newly added type has its line
    // as well. Only DYNAMIC_LIMITATION shows a number, the others a plain yes.
    const limitations: Record<FeedInType, Line> = {
      DYNAMIC_LIMITATION: [`${FEED_IN}.MAXIMUM_FEED_IN_VALUE`, maximumFeedInPower],
      EXTERNAL_LIMITATION: [`${FEED_IN}.EXTERNAL_CONTROLLER_RECIEVER`, yes],
      NO_LIMITATION: [`${FEED_IN}.NO_LIMITATION`, yes],
    };
    return [...toRows(this.translate, limitations[feedInType]), countryRow(this.answers, this.translate)];
  }

  /**
   * Empty unless a subclass overrides it.
   */
  protected getOwnProtocolItems(): SetupProtocol['items'] {
    return [];
  }
}

/**
 * The spread stands first so that the values below replace those of firstAnswers. The reserve
 * starts at 20, above its minimum of 15, with isReserveSocEnabled still off. The meter type equals
 * the default in getLineSideMeterFuseFields, and the maximum of 0 equals the proposal in
 * getFeedInLimitFields.
 */
export function firstMaxilAnswers({ defaultNumberOfModules }: MaxilFacts): Answers {
  return {
    ...firstAnswers(),
    emergencyReserve: { isEnabled: true, minValue: 15, value: 20, isReserveSocEnabled: false },
    lineSideMeterFuse: { category: Category.LINE_SIDE_METER_FUSE_MAXIL, meterType: GridMeter.KDK },
    feedInLimitation: { feedInType: FeedInType.NO_LIMITATION, maximumFeedInPower: 0 },
    numberOfModulesPerTower: defaultNumberOfModules,
  };
}
