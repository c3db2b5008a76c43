/*
 * Tells formly which component draws each field type and each wrapper, which validators can be
 * named, and which extensions work on a field before it is drawn. The tables are keyed by name so
 * that the compiler can compare them with the lists in names.ts; REGISTRY then turns each table
 * into the arrays of named entries that formly expects. A type either brings its own component or
 * extends another type and takes over that one's component and wrappers.
 */
import { type ConfigOption, type FieldType, type FieldWrapper } from '@ngx-formly/core';
import type { Type } from '@angular/core';
import { ExpressionTexts } from './expression-texts';
import type { FIELD_TYPES, FIELD_WRAPPERS } from './names';
import { CheckboxTypeComponent } from './types/checkbox';
import { CheckboxButtonTypeComponent } from './types/checkbox-button';
import { InputTypeComponent } from './types/input';
import { FormlyFieldMultiStepComponent } from './types/multi-step';
import { FormlyOptionGroupPickerComponent } from './types/option-group-picker';
import { FormlyRadioTypeComponent } from './types/radio';
import { FormlyReorderArrayComponent } from './types/reorder-array';
import { RepeatTypeComponent } from './types/repeat';
import { FormlySelectComponent } from './types/select';
import { SliderTypeComponent } from './types/slider';
import { FormlyTextComponent } from './types/text';
import { TextareaTypeComponent } from './types/textarea';
import { ToggleTypeComponent } from './types/toggle';
import { UnsupportedTypeComponent } from './types/unsupported';
import { VALIDATORS } from './validators';
import { CheckedTexts } from './without-blanks';
import { FormlyCheckBoxHyperlinkWrapperComponent } from './wrappers/checkbox-hyperlink';
import { FormlyFieldCheckboxWithImageComponent } from './wrappers/checkbox-with-image';
import { FormlyWrapperDefaultValueWithCasesComponent } from './wrappers/default-of-cases';
import { FormlyFieldModalComponent } from './wrappers/field-modal';
import { FormlyWrapperFormFieldComponent } from './wrappers/form-field';
import { FormlyInputWithUnitComponent } from './wrappers/input-with-unit';
import { PanelWrapperComponent } from './wrappers/panel';
import { FormlyFieldRadioWithImageComponent } from './wrappers/radio-with-image';
import { FormlySafeInputWrapperComponent } from './wrappers/safe-input';
import { FormlySelectFieldExtendedWrapperComponent } from './wrappers/select-extended';
import { FormlyInputSerialNumberWrapperComponent } from './wrappers/serial-number';

/**
 * A record over the names of a list: a name without an entry, or an entry whose name isn't in the
 * list, doesn't compile. This works only while the lists keep their literal names; with plain
 * strings any key would pass.
 */
type Named<Names extends readonly string[], T> = Record<Names[number], T>;
/**
 * The name is left out because it is the key of the table, and REGISTRY puts it back.
 */
type TypeOption = Omit<NonNullable<ConfigOption['types']>[number], 'name'>;

/** A field that names no wrappers gets those that stand here. */
const framed = (component: Type<FieldType>): TypeOption => ({ component, wrappers: ['form-field'] });
/**
 * An input with preset props. The type is written after the other props, so it wins over a type
 * among them: inputOf('number', { isWhole: true }) gives { isWhole: true, type: 'number' }. The
 * component and the frame come from 'input'.
 */
const inputOf = (type: string, props = {}): TypeOption => ({ extends: 'input', defaultOptions: { props: { ...props, type } } });

/**
 * Types made with framed get label and messages from 'form-field' unless the field names wrappers
 * of its own. Those with a bare component get no wrapper from here. An entry with "extends" needs
 * its target in this same table: 'range', for example, is drawn by the component of 'slider' and
 * in the same frame.
 */
const TYPES: Named<typeof FIELD_TYPES, TypeOption> = {
  input: framed(InputTypeComponent),
  string: { extends: 'input' },
  number: inputOf('number'),
  integer: inputOf('number', { isWhole: true }),
  datetime: inputOf('datetime-local'),
  textarea: framed(TextareaTypeComponent),
  checkbox: framed(CheckboxTypeComponent),
  boolean: { extends: 'checkbox' },
  toggle: framed(ToggleTypeComponent),
  select: framed(FormlySelectComponent),
  enum: { extends: 'select' },
  slider: framed(SliderTypeComponent),
  range: { extends: 'slider' },
  radio: { component: FormlyRadioTypeComponent },
  repeat: { component: RepeatTypeComponent },
  'multi-step': { component: FormlyFieldMultiStepComponent },
  'checkbox-button': { component: CheckboxButtonTypeComponent },
  text: { component: FormlyTextComponent },
  'formly-option-group-picker': { component: FormlyOptionGroupPickerComponent },
  'reorder-array': { component: FormlyReorderArrayComponent },
  unsupported: { component: UnsupportedTypeComponent },
};

/**
 * Fields refer to these keys by text, so renaming one breaks the definitions that use it. Three of
 * them, 'formly-wrapper-default-of-cases', 'input-with-unit' and 'formly-safe-input-wrapper', also
 * stand in the list in prepare.ts that decides when 'form-field' is added.
 */
const WRAPPERS: Named<typeof FIELD_WRAPPERS, Type<FieldWrapper>> = {
  'form-field': FormlyWrapperFormFieldComponent,
  panel: PanelWrapperComponent,
  'input-serial-number': FormlyInputSerialNumberWrapperComponent,
  'formly-select-extended-wrapper': FormlySelectFieldExtendedWrapperComponent,
  'formly-field-radio-with-image': FormlyFieldRadioWithImageComponent,
  'formly-field-checkbox-with-image': FormlyFieldCheckboxWithImageComponent,
  'form-field-checkbox-hyperlink': FormlyCheckBoxHyperlinkWrapperComponent,
  'formly-wrapper-default-of-cases': FormlyWrapperDefaultValueWithCasesComponent,
  'input-with-unit': FormlyInputWithUnitComponent,
  'formly-safe-input-wrapper': FormlySafeInputWrapperComponent,
};

/** For the client alone: what they draw holds functions, which no site can send. */
const OWN_WRAPPERS = { 'formly-field-modal': FormlyFieldModalComponent };

/**
 * The name is spread together with the type's own options, which can't overwrite it because
 * TypeOption has no name. Both wrapper tables end up in one list, so formly finds the client's own
 * wrapper just like the others. Extensions run from the lowest priority to the highest;
 * 'checked-texts' gives none and so takes formly's default, after the built-in ones.
 */
export const REGISTRY: ConfigOption = {
  types: Object.entries(TYPES).map(([name, type]) => ({ name, ...type })),
  wrappers: Object.entries({ ...WRAPPERS, ...OWN_WRAPPERS }).map(([name, component]) => ({ name, component })),
  validators: Object.entries(VALIDATORS).map(([name, validation]) => ({ name, validation })),
  // Before the form generator's own reading of expressions, which has the priority -100.
  extensions: [
    { name: 'expression-texts', extension: new ExpressionTexts(), priority: -110 },
    { name: 'checked-texts', extension: new CheckedTexts() },
  ],
};
