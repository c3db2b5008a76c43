import { Component, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import addOutline from 'ionicons-svg/add-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Leads installers to the commissioning of a further site. */
@Component({
  selector: 'ax-add-edge',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    @let text = 'Index.ADD_EDGE' | translate: names;
    <button type="button" class="fab" [attr.aria-label]="text" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
      <ax-icon name="add-outline" aria-hidden="true" />
    </button>
    @if (isOpen()) {
      <a class="card" routerLink="/overview/installation" (click)="isOpen.set(false)">{{ text }}</a>
    }
  `,
  styleUrl: './add-edge.css',
  host: { '(keydown.escape)': 'isOpen.set(false)' },
})
export class AddEdge {
  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly isOpen = signal(false);

  constructor() {
    addIcons({ addOutline });
  }
}
