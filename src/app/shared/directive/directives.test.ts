/*
 * Checks the two directives without rendering a page: a bare injector builds each one, with plain
 * objects in place of the template, the container and the host element.
 */
import '@angular/compiler';
import { ElementRef, Injector, TemplateRef, ViewContainerRef } from '@angular/core';
import { afterEach, expect, test, vi } from 'vitest';
import { AutofillDirective } from './autofill.directive';
import { VarDirective } from './var.directive';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('a named value is shown from the first one on, also when it is missing, and the element is drawn once', () => {
  // Hands back the very context object it was given, so the directive's later changes to it show
  // up in the recorded result. The first value is null to show that the view is created regardless
  // of the value.
  const createEmbeddedView = vi.fn((_template: unknown, context: object) => ({ context }));
  const providers = [VarDirective, { provide: TemplateRef, useValue: {} }, { provide: ViewContainerRef, useValue: { createEmbeddedView } }];
  const directive = Injector.create({ providers }).get<VarDirective<number | null>>(VarDirective);
  directive.ngVar = null;
  directive.ngVar = 5;
  expect(createEmbeddedView).toHaveBeenCalledOnce();
  expect(createEmbeddedView.mock.results[0].value.context).toEqual({ $implicit: 5, ngVar: 5 });
});

test.each([
  { platform: 'ios', value: 'owner' },
  { platform: 'android', value: '' },
])('on $platform a filled field leaves "$value" in its control', ({ platform, value }) => {
  vi.useFakeTimers();
  vi.stubGlobal('phoneBridge', { platform });
  const field = Object.assign(new EventTarget(), { value: 'owner' });
  const control = { value: '', children: [] as unknown[] };
  Injector.create({ providers: [AutofillDirective, { provide: ElementRef, useValue: { nativeElement: control } }] }).get(AutofillDirective);
  // Added only after the directive is built, since it looks for the field when its timer runs. On
  // android no timer is set, so the control stays empty.
  control.children.push(field);
  vi.runAllTimers();
  field.dispatchEvent(new Event('change'));
  expect(control.value).toBe(value);
});
