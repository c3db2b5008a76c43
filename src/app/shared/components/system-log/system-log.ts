/*
 * Reads the log of a site while the switch is on and both the site and the connection are online,
 * and keeps the newest lines in memory. An effect begins and ends the reading through readLog(),
 * whose batches go through keep() into keptLines. The list on the page is computed from these by
 * level and query, so a change of the filter loses no line.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import listOutline from 'ionicons-svg/list-outline.svg' with { loader: 'text' };
import { filter, map, Subject, switchMap, take } from 'rxjs';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { SearchField } from '@shared/components/search-field/search-field';
import type { Edge } from '@shared/edge/edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Websocket } from '@shared/connection/websocket';
import { filterLogs, type LogLine, MAX_LOG_ENTRIES, separator, toLogLine } from './log-lines';
import { LogList } from './log-list';
import { readLog } from './read-log';

const DEBUG_LOG_CONTROLLER_ID = 'ctrlDebugLog0';

/**
 * The value has to equal the level of a line exactly, as filterLogs() compares the two without any
 * conversion.
 */
const LOG_LEVEL_FILTER = [
  { value: 'DEBUG', name: 'Debug' },
  { value: 'INFO', name: 'General.info' },
  { value: 'WARN', name: 'General.warning' },
  { value: 'ERROR', name: 'General.fault' },
];

/** What a site writes into its log right now, newest first. */
@Component({
  selector: 'ax-system-log',
  imports: [IonCheckbox, IonSelect, IonSelectOption, IonToggle, LogList, Panel, SearchField, TranslatePipe],
  templateUrl: './system-log.html',
  styleUrl: './system-log.css',
})
export class SystemLogComponent {
  readonly edge = input.required<Edge>();

  private readonly websocket = inject(Websocket);
  private readonly changes = inject(ChangeReporter);

  protected readonly levelOptions = LOG_LEVEL_FILTER;
  protected readonly isSubscribed = signal(true);
  /**
   * An empty list lets each level through.
   */
  protected readonly levels = signal<readonly string[]>([]);
  protected readonly query = signal('');
  private readonly keptLines = signal<readonly LogLine[]>([]);
  protected readonly logLines = computed(() => filterLogs(this.keptLines(), this.levels(), this.query()));
  protected readonly isEmpty = computed(() => this.keptLines().length === 0);
  /**
   * Undefined until the first valid config has come. take(1) then ends the stream, so later
   * changes of the config don't show here.
   */
  protected readonly isCondensedOutput = toSignal(
    toObservable(this.edge).pipe(
      switchMap(edge => edge.getConfig(this.websocket)),
      filter(Boolean),
      filter(config => config.isValid()),
      take(1),
      map(config => config.getComponentProperties(DEBUG_LOG_CONTROLLER_ID)['condensedOutput'] as boolean | undefined),
    ),
  );

  constructor() {
    addIcons({ listOutline });
    // A new connection, and a site that has started anew, know nothing of the former subscription.
    const isReading = computed(() => this.isSubscribed() && this.edge().isOnline && this.websocket.status === 'online');
    // Since isReading is computed, this runs again only when its answer flips, not at each change
    // behind it.
    effect(onCleanup => {
      if (isReading()) {
        const end = new Subject<void>();
        // Reads logLines, and through it the filter and the kept lines. If these were tracked,
        // each new line would end the reading and begin another.
        untracked(() => {
          // Marks the gap only if lines are shown above it; the first start puts nothing into the
          // empty list.
          this.keep(this.logLines().length > 0 ? [separator()] : []);
          // A batch comes oldest first. Of 250 lines the last 200 are taken and turned round, so
          // the newest is on top.
          readLog(this.edge(), this.websocket, end).subscribe(lines => this.keep(lines.slice(-MAX_LOG_ENTRIES).reverse().map(toLogLine)));
        });
        // Ends the stream instead of unsubscribing from it, so that readLog() still hands over the
        // lines it has gathered for the next batch.
        onCleanup(() => end.next());
      }
    });
  }

  protected toggleCondensedOutput(value: boolean): void {
    void this.changes.report(this.edge().changeProperties(this.websocket, DEBUG_LOG_CONTROLLER_ID, [{ name: 'condensedOutput', value }]));
  }

  private keep(lines: readonly LogLine[]): void {
    // New lines go in front, so the cut drops the oldest: 3 new and 199 kept make 202, and the
    // last 2 go. A separator counts as a line too.
    this.keptLines.update(kept => [...lines, ...kept].slice(0, MAX_LOG_ENTRIES));
  }
}
