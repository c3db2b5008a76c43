import { Component, signal } from '@angular/core';
import { CurrentData } from '@shared/edge/current-data';
import { TWO_MAXIMA_VERSION } from '@shared/edge/storage-maxima';
import { AbstractFlatWidget } from '@shared/components/flat/abstract-flat-widget';
import { ChannelAddress } from '@shared/type/channel-address';
import { EnergymonitorChartComponent } from './energy-monitor-chart';
import { getChannels, getSections, hasArrived } from './sections';

/** What a site does right now, at a glance. */
@Component({
  selector: 'ax-energy-monitor-card',
  imports: [EnergymonitorChartComponent],
  template: `<ax-energy-monitor-chart [sections]="sections()" [isLoading]="isLoading()" />`,
})
export class EnergymonitorComponent extends AbstractFlatWidget {
  protected readonly sections = signal(getSections(new CurrentData(), false));
  protected readonly isLoading = signal(true);

  /** The page has told the values of the site before the live screen was there. */
  private readonly hasBegun = !!document.querySelector('#ring b');
  private hasTwoMaxima = false;
  /** Known before the page was opened: shown at once, though it may be old. */
  private heldData?: CurrentData;

  protected override afterIsInitialized(): void {
    this.hasTwoMaxima = this.edge.isVersionAtLeast(TWO_MAXIMA_VERSION);
    this.heldData = this.hasBegun ? undefined : this.edge.currentData.value;
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return getChannels(this.hasTwoMaxima).map(ChannelAddress.fromString);
  }

  protected override onCurrentData(): void {
    const data = this.edge.currentData.value;
    this.sections.set(getSections(data, this.hasTwoMaxima, this.config.widgets.classes));
    this.isLoading.set(data === this.heldData || !hasArrived(data));
  }
}
