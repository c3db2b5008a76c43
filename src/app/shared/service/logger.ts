import { inject, Injectable } from '@angular/core';
import { environment } from '@environments/environment';
import { LogMessageNotification, type LogLevel } from '@shared/jsonrpc/base';
import { redactText } from '@shared/connection/redact';
import { Service } from './service';

/** Reports to the server that the client is connected to; in production only. */
@Injectable({ providedIn: 'root' })
export class Logger {
  private readonly service = inject(Service);

  debug(message: string): void {
    this.sendLogMessageNotification('debug', message);
  }

  info(message: string): void {
    this.sendLogMessageNotification('info', message);
  }

  warn(message: string): void {
    this.sendLogMessageNotification('warning', message);
  }

  error(message: string): void {
    this.sendLogMessageNotification('error', message);
  }

  private sendLogMessageNotification(level: LogLevel, message: string): void {
    // An error may come before there is a connection to tell it.
    if (environment.production && this.service.websocket) {
      this.service.websocket.sendNotification(new LogMessageNotification({ level, msg: redactText(message) }));
    }
  }
}
