/*
 * Builds real formly forms without drawing them, to see that hide rules which contradict
 * themselves come to rest. Each case joins its restless fields with two that simply follow ON,
 * then switches ON on and off and compares the form's values.
 */
import '@angular/compiler';
import { createEnvironmentInjector, type EnvironmentInjector, Injector } from '@angular/core';
import { type FormControl, FormGroup } from '@angular/forms';
import { FormlyFormBuilder, type FormlyFormOptions, provideFormlyCore } from '@ngx-formly/core';
import { expect, test } from 'vitest';
import { fromPeer } from './from-peer';

const injector = createEnvironmentInjector([provideFormlyCore(), FormlyFormBuilder], Injector.NULL as EnvironmentInjector);
/**
 * The default value is the key itself, so a shown field holds a truthy text, and rules that read
 * it can hide something.
 */
const field = (key: string, hideExpression?: string) => ({ key, defaultValue: key, hideExpression });

// With ON set, A hides because it has a value, loses the value by hiding, and would then come
// back.
test.each([
  ['one that hides itself', [field('A', 'model.A && model.ON')]],
  ['two that hide each other', [field('A', 'model.B && model.ON'), field('B', 'model.A && model.ON')]],
  ['a group that hides itself', [{ fieldGroup: [field('A'), field('B')], hideExpression: 'model.A && model.ON' }]],
  ['80 in a ring', Array.from({ length: 80 }, (_, index) => field(`A${index}`, `model.ON && model.A${(index + 1) % 80}`))],
])('of the fields, %s stay hidden, and all others follow their rules', (_, fields) => {
  const form = new FormGroup<Record<string, FormControl>>({});
  const options: FormlyFormOptions = {};
  const model: Record<string, unknown> = {};
  const built = fromPeer([...fields, { key: 'ON' }, field('OTHER', '!model.ON'), field('LAST', 'model.ON')]);
  injector.get(FormlyFormBuilder).buildForm(form, built, model, options);
  const shown = form.value;
  // Without a drawn form nothing carries a control's value into the model, so both are set before
  // the rules are asked again.
  const switchOn = (isOn: boolean) => {
    form.controls['ON'].setValue(isOn);
    model['ON'] = isOn;
    options.detectChanges!(built[0].parent!);
  };
  switchOn(true);
  // OTHER shows that an ordinary field still appears while the restless ones stay away, and LAST
  // that one still hides.
  expect(form.value).toEqual({ ON: true, OTHER: 'OTHER' });
  switchOn(false);
  expect(form.value).toEqual({ ...shown, ON: false });
});
