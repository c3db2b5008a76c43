import type { Edge } from '@shared/edge/edge';
import type { Translate } from '@shared/type/translate';
import type { Answers } from './answers';
import { type SystemId, View } from './enums';
import { store } from './store';

const UPDATES_ITSELF_SINCE = '2021.19.1';

/** One commissioning ("Inbetriebnahme"): the steps that lead through it, and what has been answered so far. */
export abstract class AbstractIbn {
  static readonly COUNTRY_PARTNER_ZIP_CODE_REGEX = '^((\\d{5}(-\\d{4})?)|([1-9]\\d{3}\\s?[A-Z]{2})|(\\d{3}\\s?\\d{2})|(\\d{4}))$';

  abstract readonly systemId: SystemId;
  abstract readonly answers: Pick<Answers, 'showViewCount'>;

  /** The steps as they are for this site. */
  views: readonly View[];

  constructor(
    private readonly allViews: readonly View[],
    readonly translate: Translate,
  ) {
    this.views = allViews;
  }

  /** Fits the list of steps to the site, before every change of step. */
  removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    this.views = this.allViews.filter(view => this.isAsked(view, edge));
  }

  protected isAsked(view: View, edge: Pick<Edge, 'isVersionAtLeast'> | null): boolean {
    return view !== View.PreInstallationUpdate || edge === null || edge.isVersionAtLeast(UPDATES_ITSELF_SINCE);
  }

  getEmsType(): string | null {
    const emsType = store.read('emsType');
    return emsType === 'null' ? null : emsType;
  }
}
