import { computed, inject } from '@angular/core';
import { Websocket } from '@shared/connection/websocket';
import type { AppCenter } from './app-center';
import { Installations } from './installations';

/** What is under way with the app of a page, also if another page or a former visit has begun it; and what its button says meanwhile. */
export function ownInstallation(center: AppCenter) {
  const { edge, appId } = center;
  const installations = inject(Installations);
  const websocket = inject(Websocket);
  const current = computed(() => installations.find(edge, appId));
  const canAsk = computed(() => websocket.status === 'online' && edge.isOnline);
  installations.resume(edge, appId).catch(failure => center.tellFailure('Edge.Config.App.failInstall', failure));
  return {
    isRunning: computed(() => !!current()),
    isWaiting: computed(() => !!current() && canAsk()),
    buttonKey: computed(() => {
      if (!current()?.isUncertain) {
        return 'Edge.Config.App.createApp';
      }
      return canAsk() ? 'Edge.Config.App.MAYBE_INSTALLING' : 'Edge.Config.App.INSTALLATION_UNCERTAIN';
    }),
  };
}
