/*
 * Decides which settings pages a user is offered on a site. A constant table names for each page
 * its path, icon, text and least role, and menuCardsFor filters that table, first by the user's
 * role on the edge and then by the card's own condition if it has one. The icons are loaded as SVG
 * text and gathered in one map, which the menu registers as a whole; the keys of that map also
 * type the icon names of the cards.
 */
import addOutline from 'ionicons-svg/add-outline.svg' with { loader: 'text' };
import analytics from 'ionicons-svg/analytics.svg' with { loader: 'text' };
import constructOutline from 'ionicons-svg/construct-outline.svg' with { loader: 'text' };
import eyeOutline from 'ionicons-svg/eye-outline.svg' with { loader: 'text' };
import globeOutline from 'ionicons-svg/globe-outline.svg' with { loader: 'text' };
import hardwareChipOutline from 'ionicons-svg/hardware-chip-outline.svg' with { loader: 'text' };
import listOutline from 'ionicons-svg/list-outline.svg' with { loader: 'text' };
import notificationsOutline from 'ionicons-svg/notifications-outline.svg' with { loader: 'text' };
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import todayOutline from 'ionicons-svg/today-outline.svg' with { loader: 'text' };
import toggleOutline from 'ionicons-svg/toggle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
import type { UserRecord } from '@shared/jsonrpc/login';
import { EdgePermission, UserPermission } from '@shared/type/permissions';
import { Role } from '@shared/type/role';
import { JsonrpcTestPermission } from '../jsonrpc-test-permission';

/**
 * The keys are the names that cards refer to. An icon must be imported and entered here before a
 * card can use it, otherwise the card doesn't compile.
 */
export const MENU_ICONS = {
  'add-outline': addOutline,
  analytics,
  'construct-outline': constructOutline,
  'eye-outline': eyeOutline,
  'globe-outline': globeOutline,
  'hardware-chip-outline': hardwareChipOutline,
  'list-outline': listOutline,
  'notifications-outline': notificationsOutline,
  'play-outline': playOutline,
  'today-outline': todayOutline,
  'toggle-outline': toggleOutline,
};

export interface MenuCard {
  readonly path: string;
  readonly icon: keyof typeof MENU_ICONS;
  /** The title as it stands, or the key of its text. */
  readonly title?: string;
  /**
   * The cards below give either this or title. Both are optional to the compiler, so a new card
   * needs one of them by hand.
   */
  readonly titleKey?: string;
  readonly note?: string;
  /** The least role on the site. */
  readonly role: Role;
  /**
   * A further condition, asked only once the role suffices. A card without it is offered to
   * everybody with the role. The user may be null, so a condition has to cope with that.
   */
  readonly isOffered?: (user: UserRecord | null, edge: Edge) => boolean;
}

const { GUEST, OWNER, INSTALLER, ADMIN } = Role;
/**
 * A function that takes no arguments, so it can stand as a card's condition by itself and be
 * called within a longer one.
 */
const hasBackend = () => environment.backend !== 'Ardenix Edge';

/**
 * The filter keeps this order. The cards for ADMIN stand together at the end, because
 * SettingsComponent takes the first of them as the start of the admin group: a card for a lower
 * role placed among them would fall behind that start.
 */
const MENU_CARDS: readonly MenuCard[] = [
  { path: 'profile', role: GUEST, icon: 'today-outline', titleKey: 'Edge.Config.Index.systemProfile' },
  { path: 'systemlog', role: OWNER, icon: 'list-outline', titleKey: 'Edge.Config.Index.log' },
  { path: 'network', role: INSTALLER, icon: 'globe-outline', titleKey: 'Edge.Config.Index.networkConfiguration' },
  { path: 'app', role: OWNER, icon: 'add-outline', titleKey: 'Edge.Config.App.NAME_WITH_EDGE_NAME' },
  { path: 'system', role: OWNER, icon: 'hardware-chip-outline', title: `${environment.edgeShortName} System` },
  { path: 'alerting', role: OWNER, icon: 'notifications-outline', titleKey: 'Edge.Config.Index.alerting', isOffered: hasBackend },
  {
    path: 'movara',
    role: OWNER,
    icon: 'analytics',
    title: 'Movara',
    // All three conditions must hold, and the first that fails ends the check.
    isOffered: (user, edge) => hasBackend() && EdgePermission.isMovaraAllowed(edge) && UserPermission.isUserAllowedToSeeMovara(user),
  },

  { path: 'component.update', role: ADMIN, icon: 'toggle-outline', titleKey: 'Edge.Config.Index.adjustComponents' },
  { path: 'component.install', role: ADMIN, icon: 'add-outline', titleKey: 'Edge.Config.Index.addComponents' },
  { path: 'channels', role: ADMIN, icon: 'eye-outline', title: 'Channels' },
  { path: 'systemexecute', role: ADMIN, icon: 'play-outline', titleKey: 'Edge.Config.Index.systemExecute' },
  {
    path: 'branaServiceAssistant',
    role: ADMIN,
    icon: 'construct-outline',
    title: 'Brana Service Assistant',
    note: 'Für Brana 10 optimiert',
    isOffered: UserPermission.isUserAllowedToSeeBranaAssistant,
  },
  {
    path: 'gravorLAssistant',
    role: ADMIN,
    icon: 'construct-outline',
    title: 'Gravor L Service Assistent',
    isOffered: UserPermission.isUserAllowedToSeeGravorAssistant,
  },
  {
    path: 'serviceAssistant',
    role: ADMIN,
    icon: 'construct-outline',
    title: 'Maxil Service Assistant',
    isOffered: UserPermission.isUserAllowedToSeeMaxilServiceAssistant,
  },
  { path: 'powerAssistant', role: ADMIN, icon: 'construct-outline', title: 'Power Assistant' },
  { path: 'jsonrpctest', role: ADMIN, icon: 'eye-outline', title: 'Jsonrpc test', isOffered: JsonrpcTestPermission.canSee },
];

export function menuCardsFor(user: UserRecord | null, edge: Edge): MenuCard[] {
  // Without a condition the optional call gives undefined, which ?? turns into true. A condition's
  // false stays false, since ?? replaces only null and undefined; with || a refused card would be
  // offered after all.
  return MENU_CARDS.filter(({ role, isOffered }) => edge.roleIsAtLeast(role) && (isOffered?.(user, edge) ?? true));
}
