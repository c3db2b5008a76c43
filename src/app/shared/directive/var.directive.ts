import { Directive, type EmbeddedViewRef, inject, Input, TemplateRef, ViewContainerRef } from '@angular/core';

interface VarContext<T> {
  $implicit: T;
  ngVar: T;
}

/** Gives a value a name in its element: `*ngVar="power() as watt"`. Unlike a condition it shows the element whatever the value is. */
@Directive({ selector: '[ngVar]' })
export class VarDirective<T> {
  private readonly template = inject<TemplateRef<VarContext<T>>>(TemplateRef);
  private readonly container = inject(ViewContainerRef);
  private view: EmbeddedViewRef<VarContext<T>> | undefined;

  static ngTemplateContextGuard<T>(_directive: VarDirective<T>, _context: unknown): _context is VarContext<T> {
    return true;
  }

  @Input({ required: true })
  set ngVar(value: T) {
    this.view ??= this.container.createEmbeddedView(this.template, { $implicit: value, ngVar: value });
    Object.assign(this.view.context, { $implicit: value, ngVar: value });
  }
}
