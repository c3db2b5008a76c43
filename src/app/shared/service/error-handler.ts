import { type ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { LoginEndedError } from '@shared/jsonrpc/base';
import { Logger } from './logger';
import { MissingCode } from './missing-code';
import { redact } from '@shared/connection/redact';

/** The last stop of every error that nobody caught. */
@Injectable()
export class MyErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    if (error instanceof LoginEndedError) {
      return;
    }
    console.error(redact(error));
    const message = (error as Partial<Error> | null | undefined)?.message;
    if (message) {
      // Asked for now and not before: the logger needs services that may need this handler.
      const report = { error: { message }, metadata: { browser: navigator.userAgent } };
      this.injector.get(Logger).error(JSON.stringify(redact(report)));
      this.injector.get(MissingCode).handle(error);
    }
  }
}
