/*
 * Shows explanatory text beside an optional icon. Whatever form the text arrives in, it becomes
 * one list of paragraphs, which the template draws in order.
 */
import { Component, computed, input } from '@angular/core';
import { Icon } from '@shared/components/icon/icon';

interface InfoParagraph {
  readonly text: string;
  /**
   * Takes the place of the common lineStyle for this paragraph; the two are not merged.
   */
  readonly lineStyle?: string;
}

/** An explanation between the lines: one text, or several paragraphs. */
@Component({
  selector: 'ax-modal-info-line',
  imports: [Icon],
  template: `
    <div class="info-line" [style]="rowStyle()">
      @if (icon(); as icon) {
        <ax-icon [name]="icon.name" [color]="icon.color" aria-hidden="true" />
      }
      <div>
        @for (paragraph of paragraphs(); track paragraph.text) {
          <p [style]="paragraph.lineStyle ?? lineStyle()">{{ paragraph.text }}</p>
        }
      </div>
    </div>
  `,
})
export class ModalInfoLineComponent {
  readonly info = input.required<string | readonly (string | InfoParagraph)[]>();
  readonly icon = input<{ readonly name: string; readonly color?: string }>();
  /** Declarations of style, such as "font-size: small". */
  readonly lineStyle = input<string>();
  readonly rowStyle = input<string>();

  /**
   * Wrapping and flattening treat one text and a list alike: 'a' gives [{ text: 'a' }], and an
   * empty list gives no paragraph.
   */
  protected readonly paragraphs = computed(() =>
    [this.info()].flat().map((info): InfoParagraph => (typeof info === 'string' ? { text: info } : info)),
  );
}
