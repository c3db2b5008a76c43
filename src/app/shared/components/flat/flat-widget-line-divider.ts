import { Component } from '@angular/core';

/** A gap between lines. */
@Component({ selector: 'ax-flat-widget-line-divider', template: `<div class="line" aria-hidden="true"></div>` })
export class FlatWidgetLineDividerComponent {}
