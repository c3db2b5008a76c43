import { Component, computed, input } from '@angular/core';

/**
 * Text with simple markup that a site may have sent. The framework takes out all that could run. Line breaks stay. Of the client's classes
 * it may use "warning" alone, and its links leave the client open.
 */
@Component({
  selector: 'ax-formatted-text',
  template: `<span [innerHTML]="content()"></span>`,
  styles: `
    :host {
      white-space: pre-line;
    }
    :host ::ng-deep .warning {
      color: var(--ax-stop-text);
    }
  `,
})
export class FormattedText {
  readonly text = input.required<string>();

  protected readonly content = computed(() => {
    // Nothing in here is loaded or run.
    const template = document.createElement('template');
    template.innerHTML = this.text();
    for (const element of template.content.querySelectorAll('[class]')) {
      element.setAttribute('class', element.classList.contains('warning') ? 'warning' : '');
    }
    for (const link of template.content.querySelectorAll('[href]')) {
      link.setAttribute('target', '_blank');
      link.setAttribute('rel', 'noopener');
    }
    return template.innerHTML;
  });
}
