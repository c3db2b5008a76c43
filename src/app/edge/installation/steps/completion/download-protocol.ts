/*
 * Fetches the setup protocol from the Backend and saves it as a PDF named after the site and the
 * current day. A failed try is repeated after a pause, while an answer without a payload ends the
 * run at once.
 */
import { GetSetupProtocolRequest } from '@shared/jsonrpc/commissioning';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import { formatDate } from '@shared/utils/date-utils';
import { decodeBase64, saveFile } from '@shared/utils/download';
import { pause } from '@shared/utils/pause';

// The Backend makes the document some moments after it has taken the protocol.
const MAX_RETRIES = 3;
const RETRY_DELAY = 3000;

/** False if the Backend's answer holds no document. */
export async function downloadProtocol(websocket: Websocket, edgeId: string, setupProtocolId?: string): Promise<boolean> {
  for (let attempt = 1; ; attempt++) {
    try {
      const { payload } = (await websocket.sendRequest(new GetSetupProtocolRequest({ setupProtocolId }))).result;
      if (!payload) {
        return false;
      }
      saveFile(decodeBase64(payload, 'application/pdf'), `IBN-${edgeId}-${formatDate(new Date(), 'dd.MM.yyyy')}.pdf`);
      return true;
    } catch (failure) {
      // The limit counts the first request too: tries 1 and 2 are followed by a pause, and a
      // failure of try 3 goes to the caller.
      if (attempt === MAX_RETRIES) {
        console.error('Download Protocol Error:', redact(failure));
        throw failure;
      }
      console.warn(`Retrying download protocol... (${attempt}/${MAX_RETRIES})`);
      await pause(RETRY_DELAY);
    }
  }
}
