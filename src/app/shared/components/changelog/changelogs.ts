import { Role } from '@shared/type/role';
import * as Changelog from './building-blocks';
import { App, ArdenixComponent, Library, Product } from './catalogues';

/** Newest first. The version of the first entry is the client's own, see `ui-version.ts`. */
export const changelogs: readonly Changelog.ChangelogEntry[] = [
  {
    version: '2025.4.1',
    changes: [
      `${Changelog.UI}Karten, Verläufe und Einstellungen öffnen schneller, auch auf dem Handy.`,
      Changelog.EDGE,
      Changelog.BACKEND,
      Changelog.ardenix('2025.4.0'),
      Changelog.library(Library.ANGULAR, Library.IONIC, Library.CHARTJS, Library.NGX_TRANSLATE),
    ],
  },
  {
    version: '2025.2.2',
    changes: [
      `${Changelog.app(App.TIME_OF_USE, App.RABOT_CHARGE, App.SWISSPOWER)}Der Fahrplan zeigt auch die Preise des nächsten Tages.`,
      Changelog.EDGE,
      { roleIsAtLeast: Role.INSTALLER, change: 'Inbetriebnahme-Assistent: Seriennummern werden schon bei der Eingabe geprüft.' },
    ],
  },
  {
    title: 'Online-Monitoring (04.02.2025)',
    changes: ['Das Online-Monitoring gibt es jetzt auch in dunklen Farben. Umschalten können Sie auf der Seite „Benutzer“.'],
  },
  {
    version: '2025.2.1',
    changes: [
      `${Changelog.product(Product.BRANA_6_10_15, Product.BRANA_20_30)}${Changelog.BATTERY_PROTECTION}.`,
      Changelog.ardenix('2025.2.0'),
      Changelog.ardenixComponent(ArdenixComponent.SDM630_ZAEHLER, 'Der Zähler liefert auch Blindleistungen.'),
    ],
  },
  {
    version: '2024.12.3',
    changes: [
      'Speicher: Wer eine Notstromreserve eingestellt hat, kann das Laden aus dem Netz erlauben.',
      Changelog.EDGE,
      Changelog.library(Library.JETTY, Library.NETTY, Library.POSTGRESQL, Library.SLF4J),
    ],
  },
  {
    version: '2024.12.2',
    changes: [`${Changelog.product(Product.MAXIL_92)}${Changelog.BATTERY_PROTECTION}.`, Changelog.BACKEND],
  },
  {
    version: '2024.10.2',
    changes: [
      `${Changelog.app(App.EVCS_AC, App.KEBA, App.HARDY_BARTH, App.MENNEKES)}Ladestationen zeigen Leistung, Strom und Spannung jeder Phase.`,
      Changelog.UI,
      Changelog.ardenix('2024.10.0'),
    ],
  },
  {
    version: '2024.9.1',
    changes: [
      `${Changelog.app(App.MODBUS_TCP_SCHREIBZUGRIFF)}Live-Ansicht und Historie zeigen, welche Vorgaben von außen wirken.`,
      Changelog.EDGE,
    ],
  },
  {
    version: '2024.6.1',
    changes: [
      `${Changelog.UI}Auch große Anlagen werden ohne Wartezeit angezeigt.`,
      Changelog.ardenix('2024.6.0'),
      Changelog.ardenixComponent(ArdenixComponent.PQ_PLUS_ZAEHLER, 'Die Verbindung wird nach einer Störung schneller wiederhergestellt.'),
      Changelog.library(Library.JACKSON, Library.OKHTTP, Library.PAHO, Library.RXJS, Library.TYPESCRIPT),
    ],
  },
  {
    version: '2024.4.1',
    changes: [
      `${Changelog.product(Product.GRAVOR_S, Product.GRAVOR_M, Product.GRAVOR_L)}Das System lässt sich im Online-Monitoring starten und stoppen.`,
      Changelog.EDGE,
    ],
  },
  {
    version: '2024.2.2',
    changes: [
      'Eigentümer können ihr System in den Einstellungen neu starten.',
      'Der Energiemonitor zeigt die Leistung des Speichers im Verhältnis zu dem, was er gerade laden oder entladen kann.',
      Changelog.BACKEND,
    ],
  },
  {
    version: '2023.2.5',
    changes: [
      `${Changelog.product(Product.BRANA_10)}Vor einer Erweiterung der Batterie bringt sich der Speicher auf den nötigen Ladezustand.`,
      Changelog.EDGE,
    ],
  },
  {
    version: '2021.10.10',
    changes: [{ roleIsAtLeast: Role.ADMIN, change: 'Die Werte einer Komponente lassen sich als Tabelle speichern.' }, Changelog.EDGE],
  },
];
