import { type EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { initialize } from '@ionic/core/components';
import { provideComponentInputBinding } from 'ionic-common/directives/navigation/router-outlet';
import { AngularDelegate } from 'ionic-common/providers/angular-delegate';
import { ConfigToken } from 'ionic-common/providers/config';

const CONFIG = { mode: 'md', useSetInputAPI: true } as const;

/** The kit of controls. Its own provider would bring the code of all popups into the first load. */
export function provideKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: CONFIG },
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(CONFIG);
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}
