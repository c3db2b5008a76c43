import { Component, computed, input, linkedSignal, signal } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { getArrayOfLength } from '@shared/utils/array-utils';
import { CellVoltageChart } from '../cell-voltage-chart';
import { lookUpChannels } from '../look-up-channels';
import { BATTERY_CHART, moduleChart } from './brana-chart';

const TOWERS = 'battery0/NumberOfTowers';
const MODULES = 'battery0/NumberOfModulesPerTower';

/** In place of a number: the whole battery. */
const ALL = 'Gesamt';

const numbers = (count: unknown) => getArrayOfLength(Number(count ?? 0)).map(String);
const optionOf = (name: string, value: string) => ({ value, key: value === ALL ? ALL : name + value });

/** The chart of the cells, and the choice that narrows it to one module of one tower. */
@Component({
  selector: 'ax-brana-cells',
  imports: [CellVoltageChart, IonSelect, IonSelectOption],
  templateUrl: './brana-cells.html',
  styleUrl: '../assistant.css',
})
export class BranaCells {
  /** Without it there is nothing to choose from. */
  readonly hasBranaBattery = input.required<boolean>();

  /** A new record with each closing of its list: that reads the serial numbers again. */
  protected readonly selectedTower = signal({ value: ALL });
  protected readonly selectedModule = signal(ALL);

  private readonly counts = lookUpChannels(computed(() => (this.hasBranaBattery() ? [TOWERS, MODULES] : [])));
  protected readonly knowsTowers = computed(() => TOWERS in this.counts());
  protected readonly knowsModules = computed(() => this.knowsTowers() && MODULES in this.counts());
  protected readonly towerOptions = computed(() => [ALL, ...numbers(this.counts()[TOWERS])].map(value => optionOf('Tower', value)));

  private readonly modules = computed(() => numbers(this.counts()[MODULES]));
  private readonly serialChannels = computed(() => {
    const tower = this.selectedTower().value;
    return tower === ALL ? [] : this.modules().map(module => `battery0/Tower${tower}Module${module}SerialNumber`);
  });
  private readonly serialNumbers = lookUpChannels(this.serialChannels);
  protected readonly moduleOptions = computed(() =>
    this.selectedTower().value === ALL
      ? [ALL, ...this.modules()].map(value => optionOf('Module', value))
      : Object.entries(this.serialNumbers()).map(([address, serialNumber]) => {
          const value = String(this.serialChannels().indexOf(address));
          return { value, key: `Module${value} - ${serialNumber}` };
        }),
  );
  /** The chosen module stays chosen while the list doesn't hold it. */
  protected readonly moduleText = computed(
    () => (this.moduleOptions().find(({ value }) => value === this.selectedModule()) ?? optionOf('Module', this.selectedModule())).key,
  );

  /** Half a choice leaves the chart as it is. */
  protected readonly chart = linkedSignal<string, ChartDefinition>({
    source: computed(() => `${this.selectedTower().value} ${this.selectedModule()}`),
    computation: (choice, former) => {
      const [tower, module] = choice.split(' ');
      if (tower !== ALL && module !== ALL) {
        return moduleChart(tower, module);
      }
      return tower === module || !former ? BATTERY_CHART : former.value;
    },
  });
}
