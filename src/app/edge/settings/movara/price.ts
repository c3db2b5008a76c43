import type { Router } from '@angular/router';

/** The price lives in the address alone, as the text of a number of cents. A page that is kept for a return may find another one there. */
export function priceInAddress(router: Router): string | null {
  return router.routerState.snapshot.root.queryParamMap.get('electricityPrice') || null;
}
