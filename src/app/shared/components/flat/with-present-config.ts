import type { Service } from '@shared/service/service';

// Later than this, nobody expects a popup any more.
const PATIENCE_MS = 3000;

/** A card's popup is made from the site's configuration. Without one it would be empty, and with an old one it would write that back. */
export function withPresentConfig(service: Service, open: () => Promise<void>): () => Promise<void> {
  let isWaiting = false;
  return async () => {
    const edge = service.currentEdge();
    if (isWaiting || !edge) {
      return;
    }
    const { pathname } = location;
    if (!edge.hasPresentConfig()) {
      isWaiting = true;
      await Promise.race([edge.getFirstValidConfig(service.websocket), new Promise(resolve => setTimeout(resolve, PATIENCE_MS))]);
      isWaiting = false;
    }
    if (location.pathname === pathname) {
      await (edge.hasPresentConfig() ? open() : service.toast(service.translate.instant('General.SITE_NOT_ANSWERING'), 'warning', 5000));
    }
  };
}
