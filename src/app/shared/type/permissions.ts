import { type Product, productOf } from '@environments/products';
import type { Edge } from '@shared/edge/edge';
import { add } from '@shared/utils/calendar';
import type { UserRecord } from '@shared/jsonrpc/login';
import { PeriodString } from './period';
import { Producttype } from './producttype';
import { Role } from './role';
import type { Translate } from './translate';

type User = Pick<UserRecord, 'globalRole' | 'hasMultipleEdges'> | null | undefined;

/** An entry of the page about extending the storage. */
export interface MovaraWidget {
  readonly label: string;
  readonly slogan: string;
  readonly description: string;
  /** The way from that page to what the entry opens. */
  readonly link: string[];
  readonly buttonText: string;
}

/** What a site offers, by its version, its product and the user's role there. */
export const EdgePermission = {
  isUserAllowedToSetupProtocolDownload: (edge: Edge) => Role.isAtLeast(edge.role, Role.OWNER),

  /** Whether the configuration holds the channels of every component. Otherwise they are asked for one component at a time. */
  hasChannelsInEdgeConfig: (edge: Edge) => !edge.isVersionAtLeast('2024.6.1'),

  /** Whether the configuration leaves out the factories that nothing uses. */
  hasReducedFactories: (edge: Edge) => edge.isVersionAtLeast('2024.6.1'),

  isModbusTcpApiWidgetAllowed: (edge: Edge | null | undefined) => edge?.isVersionAtLeast('2024.9.1'),

  /** An extension is reckoned from the values of a whole year. */
  isMovaraAllowed: ({ producttype, firstSetupProtocol }: Edge) =>
    producttype === Producttype.BRANA && !!firstSetupProtocol && firstSetupProtocol < add(-1, 'day', add(-1, 'year', new Date())),

  getAllowedMovaraWidgets: (edge: Edge, translate: Translate): MovaraWidget[] =>
    EdgePermission.isMovaraAllowed(edge)
      ? [
          {
            label: translate.instant('SETTINGS.MOVARA.WIDGET_TITLE'),
            slogan: translate.instant('SETTINGS.MOVARA.SLOGAN'),
            description: translate.instant('SETTINGS.MOVARA.DESCRIPTION'),
            link: ['batteryExtension', 'electricityPriceChoice'],
            buttonText: translate.instant('SETTINGS.MOVARA.TO_THE_ANALYSIS'),
          },
        ]
      : [],

  /** The given periods, or all. Nobody knows where "total" begins at a site without a first setup protocol. */
  getAllowedHistoryPeriods: (edge: Edge | null | undefined, historyPeriods?: PeriodString[]): PeriodString[] =>
    historyPeriods?.length
      ? historyPeriods
      : Object.values(PeriodString).filter(period => period !== PeriodString.TOTAL || !edge || edge.firstSetupProtocol),
};

export const Permission = { getAllowedMovaraWidgets: EdgePermission.getAllowedMovaraWidgets };

/** What a user may see, by the role that holds for all sites. */
export const UserPermission = {
  isUserAllowedToSeeMovara: (user: User) => Role.isAtLeast(user?.globalRole, Role.OWNER),
  /** Everybody who has a role. */
  isUserAllowedToSeeFooter: (user: User) => Role.isAtLeast(user?.globalRole, Role.GUEST),
  isUserAllowedToSeeOverview: (user: User) => Role.isAtLeast(user?.globalRole, Role.INSTALLER) || !!user?.hasMultipleEdges,
  isUserAllowedToSeeBranaAssistant: (user: User, edge: Edge) => canAssist('Brana', user, edge),
  isUserAllowedToSeeMaxilServiceAssistant: (user: User, edge: Edge) => canAssist('Maxil', user, edge),
  isUserAllowedToSeeGravorAssistant: (user: User, edge: Edge) => canAssist('Gravor', user, edge),
  isAllowedToSeeSystemRestart: (user: User, edge: Edge | null | undefined) =>
    Role.isAtLeast(user?.globalRole, Role.OWNER) && !!edge?.isVersionAtLeast('2024.2.2'),
};

function canAssist(family: Product['family'], user: User, edge: Edge): boolean {
  const product = productOf(edge.producttype);
  return Role.isAtLeast(user?.globalRole, Role.ADMIN) && product?.family === family && product.hasAssistant;
}
