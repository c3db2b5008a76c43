/*
 * Turns a key into a documentation link by looking it up in the environment's `links`. With a
 * label the link shows icon and word; without one it is an icon button, whose icon the parent may
 * replace with its own content. When the lookup gives null, neither is drawn.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import helpCircleOutline from 'ionicons-svg/help-circle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { Service } from '@shared/service/service';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Opens the page of the documentation that belongs to a key. Without such a page there is no button. */
@Component({
  selector: 'ax-help-button',
  imports: [Icon, TranslatePipe],
  template: `
    @if (link() && label()) {
      <a class="labelled" [href]="link()" target="_blank" rel="noopener">
        <ax-icon name="help-circle-outline" aria-hidden="true" />
        {{ label() }}
      </a>
    } @else if (link(); as link) {
      <a class="icon-button" [href]="link" target="_blank" rel="noopener" [attr.aria-label]="'General.info' | translate">
        <ng-content><ax-icon name="help-circle-outline" aria-hidden="true" /></ng-content>
      </a>
    }
  `,
  styles: `
    .labelled {
      display: flex;
      align-items: center;
      gap: var(--ax-space-1);
      min-height: var(--ax-touch);
      padding-inline: var(--ax-space-2);
    }
    .labelled ax-icon {
      font-size: var(--ax-icon);
    }
  `,
})
export class HelpButtonComponent {
  readonly key = input.required<string>();
  /** A word beside the sign. */
  readonly label = input('');
  private readonly service = inject(Service);

  protected readonly link = computed(() => {
    const links: Record<string, unknown> = environment.links;
    const key = this.key();
    // A key that is absent is a mistake and gets logged. One that is present but has an empty
    // value passes here and gives null below, without a message.
    if (!(key in links)) {
      console.error(`Key [${key}] not found in Environment Links`);
      return null;
    }
    return links[key] ? inDocsLanguage(environment.docsUrlPrefix, this.service) + links[key] : null;
  });

  constructor() {
    addIcons({ helpCircleOutline });
  }
}

/**
 * Fills in the language: "docs/{language}/" becomes "docs/de/" for "de". Only the first
 * placeholder is replaced, and an address without one comes back unchanged.
 */
export function inDocsLanguage(address: string, service: Service): string {
  return address.replace('{language}', service.getDocsLang());
}
