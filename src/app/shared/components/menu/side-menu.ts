import { Injectable, signal, type Type } from '@angular/core';

/** Opens the client's side menu. Its code comes with the first opening. */
@Injectable({ providedIn: 'root' })
export class SideMenu {
  readonly component = signal<Type<unknown> | null>(null);
  readonly isOpen = signal(false);

  async open(): Promise<void> {
    const { MenuComponent } = await import('./menu');
    this.component.set(MenuComponent);
    this.isOpen.set(true);
  }
}
