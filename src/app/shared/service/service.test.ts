import '@angular/compiler';
import { Injector, signal } from '@angular/core';
import { type ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { EMPTY } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { createEdge } from '@shared/edge/site.fixture';
import { Service } from './service';

function createService(): Service {
  // Just what the service touches while it is built; EMPTY never announces a language, so setLang
  // doesn't run.
  const translate = { addLangs: vi.fn(), onLangChange: EMPTY, translate: () => signal('') };
  const unused = [NavController, Router].map(provide => ({ provide, useValue: {} }));
  return Injector.create({ providers: [Service, { provide: TranslateService, useValue: translate }, ...unused] }).get(Service);
}

test('a page gets its title once, and one without a title is called like the client', () => {
  const service = createService();
  // Empty objects suffice, since routes are compared by identity.
  const [channels, other] = [{}, {}] as ActivatedRoute[];
  const titles = [
    { title: 'Channels', route: channels },
    { title: 'Something else', route: channels },
    { title: ' ', route: other },
  ].map(({ title, route }) => {
    // The title is set before the promise is returned, so nothing has to be awaited.
    void service.setCurrentComponent(title, route);
    return service.currentPageTitle();
  });
  expect(titles).toEqual(['Channels', 'Channels', environment.uiTitle]);
});

test('a partner looks after the sites of the settings alone', () => {
  Object.assign(settings, { partnerEdges: ['edge7'] });
  // 'edge70' begins with 'edge7' and must still be refused: whole ids count.
  const sites = [createEdge({ id: 'edge7' }), createEdge({ id: 'edge70' }), null];
  expect(sites.map(site => createService().isPartnerAllowed(site))).toEqual([true, false, false]);
});
