import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app';
import { appConfig } from './app/app.config';
import { Language } from '@shared/type/language';
import './double-tap';
import './small-parts';

async function start(): Promise<void> {
  try {
    // The texts come first, so that nobody sees the first screen in another language.
    await Language.atStart().json();
  } catch (error) {
    // A client in German is better than none.
    console.error(error);
  }
  // Lets the answer to the login in, so that the page's first questions go out.
  await new Promise(resolve => setTimeout(resolve));
  await bootstrapApplication(AppComponent, appConfig);
}

start().catch((error: unknown) => console.error(error));
