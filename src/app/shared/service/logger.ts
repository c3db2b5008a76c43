import { inject, Injectable } from '@angular/core';
import { environment } from '@environments/environment';
import { LogMessageNotification, type LogLevel } from '@shared/jsonrpc/base';
import { redactText } from '@shared/connection/redact';
import { Service } from './service';

export const Level = { DEBUG: 'debug', INFO: 'info', WARNING: 'warning', ERROR: 'error' } as const satisfies Record<string, LogLevel>;

/** Reports to the server that the client is connected to; in production only. */
@Injectable({ providedIn: 'root' })
export class Logger {
  private readonly service = inject(Service);

  debug(message: string): void {
    this.sendLogMessageNotification(Level.DEBUG, message);
  }

  info(message: string): void {
    this.sendLogMessageNotification(Level.INFO, message);
  }

  warn(message: string): void {
    this.sendLogMessageNotification(Level.WARNING, message);
  }

  error(message: string): void {
    this.sendLogMessageNotification(Level.ERROR, message);
  }

  private sendLogMessageNotification(level: LogLevel, message: string): void {
    // An error may come before there is a connection to tell it.
    if (environment.production && this.service.websocket) {
      this.service.websocket.sendNotification(new LogMessageNotification({ level, msg: redactText(message) }));
    }
  }
}
