import { type ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { Logger } from './logger';
import { redact } from './redact';

/** The last stop of every error that nobody caught. */
@Injectable()
export class MyErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    console.error(redact(error));
    const message = (error as Partial<Error> | null | undefined)?.message;
    if (message) {
      // Asked for now and not before: the logger needs services that may need this handler.
      const report = { error: { message }, metadata: { browser: navigator.userAgent } };
      this.injector.get(Logger).error(JSON.stringify(redact(report)));
    }
  }
}
