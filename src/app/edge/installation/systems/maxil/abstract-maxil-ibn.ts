import type { FormlyFieldConfig } from '@ngx-formly/core';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { EmergencyReserve, LineSideMeterFuse, SummaryRow, SummaryTable } from '../../answers';
import { EmsType, FeedInType, SubSystemType, SystemType, WebLinks } from '../../enums';
import { numberField } from '../../fields';
import { GridMeter, optionsOf } from '../../tables';
import { countryRow, type Line, toRows } from '../report';
import { StorageSystemIbn } from '../storage-system-ibn';

const FEED_IN = 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT';

/** A storage system for businesses. */
export abstract class AbstractMaxilIbn extends StorageSystemIbn {
  override systemType = SystemType.MAXIL;
  override gtcAndWarrantyLinks = { gtcLink: WebLinks.GTC_LINK, warrantyLink: WebLinks.WARRANTY_LINK_MAXIL };
  override emergencyReserve: EmergencyReserve = { isEnabled: true, minValue: 15, value: 20, isReserveSocEnabled: false };
  override lineSideMeterFuse: LineSideMeterFuse = { category: Category.LINE_SIDE_METER_FUSE_MAXIL, meterType: GridMeter.KDK };

  /** What the installer may choose from. */
  protected readonly meterTypes = [GridMeter.SOCOMEC, GridMeter.KDK];
  protected readonly feedInTypes = [FeedInType.DYNAMIC_LIMITATION, FeedInType.EXTERNAL_LIMITATION, FeedInType.NO_LIMITATION];

  override getSubSystemFields(): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.PRODUCT_NAME');
    const options = optionsOf(subSystemsFor(this.getEmsType()));
    return [{ key: 'subType', type: 'radio', className: 'line-break', props: { label, options, required: true } }];
  }

  getSystemVariantFields(): FormlyFieldConfig[] {
    return [];
  }

  override getLineSideMeterFuseFields(): FormlyFieldConfig[] {
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.${name}`);
    const rating = { label: text('VALUE'), description: text('FIXED_VALUE_DESCRIPTION'), min: 0, required: true };
    return [
      numberField('otherValue', rating, 'onlyPositiveInteger'),
      {
        key: 'meterType',
        type: 'select',
        defaultValue: GridMeter.KDK,
        props: { label: text('METER_LABEL'), options: optionsOf(this.meterTypes), required: true },
      },
    ];
  }

  /** A Maxil has no strings of its own from which a maximum would follow. */
  getFeedInLimitFields(): FormlyFieldConfig[] {
    this.feedInLimitation.maximumFeedInPower = 0;
    return this.getCommonFeedInLimitsFields(0, this.getFeedInOptions(...this.feedInTypes));
  }

  addSystemSpecificFields(tables: SummaryTable[]): void {
    tables.push(
      { header: Category.BATTERY, rows: this.addCustomBatteryData() },
      { header: Category.INVERTER, rows: this.addCustombatteryInverterData() },
    );
  }

  protected addCustombatteryInverterData(): SummaryRow[] {
    const { feedInType, maximumFeedInPower } = this.feedInLimitation;
    const yes = this.translate.instant('General.yes');
    const limitations: Record<FeedInType, Line> = {
      DYNAMIC_LIMITATION: [`${FEED_IN}.MAXIMUM_FEED_IN_VALUE`, maximumFeedInPower],
      EXTERNAL_LIMITATION: [`${FEED_IN}.EXTERNAL_CONTROLLER_RECIEVER`, yes],
      NO_LIMITATION: [`${FEED_IN}.NO_LIMITATION`, yes],
    };
    return [...toRows(this, limitations[feedInType]), countryRow(this)];
  }

  protected getOwnProtocolItems(): SetupProtocol['items'] {
    return [];
  }
}

/** The Backend knows a kind of EMS box only for the Maxil 92. */
function subSystemsFor(emsType: string | null): SubSystemType[] {
  if (!emsType) {
    return [SubSystemType.MAXIL_30, SubSystemType.MAXIL_50];
  }
  return emsType === EmsType.SECOND_GENERATION ? [SubSystemType.MAXIL_92] : [];
}
