import { Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { environment } from '../environments/environment';
import { ConnectionCard } from './shared/components/connection-card/connection-card';
import { Service } from './shared/service/service';
import { Websocket } from './shared/service/websocket';
import { Language } from './shared/type/language';

// Up to this width the client shows its layout for phones.
const SMARTPHONE_WIDTH = 576;

@Component({
  selector: 'app-root',
  imports: [ConnectionCard, IonApp, IonRouterOutlet],
  templateUrl: './app.html',
  host: { '(window:resize)': 'measureWindow()' },
})
export class App {
  protected readonly websocket = inject(Websocket);
  protected readonly service = inject(Service);

  constructor() {
    this.service.setLang(Language.atStart());
    environment.debugMode = localStorage.getItem('DEBUGMODE') === 'true';
    document.title = environment.edgeShortName;
    this.measureWindow();
  }

  protected measureWindow(): void {
    this.service.deviceHeight.set(innerHeight);
    this.service.deviceWidth.set(innerWidth);
    this.service.isSmartphoneResolution.set(innerWidth <= SMARTPHONE_WIDTH);
  }
}
