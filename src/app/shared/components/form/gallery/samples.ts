/*
 * Holds the forms that the gallery draws, as data that is built once when the module loads.
 * Definitions written with `templateOptions` go through `fromPeer`. Those written with `props`
 * either go through `prepareFields` or are handed over as they are, and the two samples that carry
 * functions are among the latter. The last sample is a text that `JSON.parse` reads first, so a
 * slip in its syntax throws on import and takes the whole gallery with it. Several constants serve
 * more than one field, so an edit to one of them shows in more than one place.
 */
import type { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { ViewLine } from '@shared/components/modal/view-lines';
import { fromPeer } from '../from-peer';
import { prepareFields } from '../prepare';

/**
 * The gallery spreads each sample into a new object and adds a form group under `form`, so a
 * property of that name here would be overwritten. The copy is shallow: `fields` and `model` stay
 * the very objects of this list, however often the gallery is opened.
 */
export interface Sample {
  /**
   * Heading of the card and also its `track` key in the gallery's loop, so it has to be unique: a
   * second 'radio' would give two cards the same identity.
   */
  title: string;
  fields: FormlyFieldConfig[];
  /**
   * Start values by field key. Without it the gallery supplies an empty object, and a key that is
   * absent takes the field's `defaultValue`, as `SWITCH` does. Some values sit on an edge: `MODE:
   * 0` is falsy and still the value of the option 'Zero', `POWER` is the text '12.50' in a number
   * field, and `ORDER` holds 'gone', which no choice offers, but lacks 'y', which one does.
   */
  model?: Record<string, unknown>;
}

/**
 * One picture for the checkbox and radio options with an image and for the first step of
 * 'multi-step', so a wrong path shows in three cards.
 */
const PICTURE = 'assets/img/house.svg';
/**
 * Choices for the selects, for the radio `SIDE` and, between 'Blue' and 'Yellow', for `ORDER`.
 * Models and defaults refer to them by `value`: `ONE: 'g'` stands for 'Green'. Renaming a value
 * means changing those too. The spread in `ORDER` copies the list but not its entries, which stay
 * the same objects.
 */
const COLORS = [
  { value: 'r', label: 'Red' },
  { value: 'g', label: 'Green' },
];

/**
 * The values have to equal the `case` entries in `UNIT_IDS`. A third meter without a case there
 * would have no default for the fields that follow it.
 */
const METERS = [
  { value: 'A', label: 'Type A' },
  { value: 'B', label: 'Type B' },
];
/**
 * Formly nests wrappers in the order of the list, so the first one encloses 'form-field'. Both
 * number fields that follow the meter use the same list.
 */
const FOLLOWING = ['formly-wrapper-default-of-cases', 'form-field'];
/**
 * `field` is the key of the field to look at, and `cases` pairs its values with defaults. The
 * model starts with METER 'A', whose case holds 5, and a change to 'B' leads to the case with 6.
 * `STORED` starts at 9, which is in neither case, so a stored number can be told from a default at
 * a glance. `NEW` has no value in the model.
 */
const UNIT_IDS = [
  {
    field: 'METER',
    cases: [
      { case: 'A', defaultValue: 5 },
      { case: 'B', defaultValue: 6 },
    ],
  },
];

/**
 * Covers the branches of `getOptionGroups`. 'Board A' yields 'A 1' and a disabled 'A 2'. 'Board B'
 * yields 'B 1' and 'b2', which has no title and so shows its value, while 'b3' is dropped as
 * hidden. The group itself stays because two options are left. `getValueOfOptionGroup` compares
 * values with `===`, so the model's `RELAY: 'b1'` reads 'B 1', and a hidden option would still be
 * found by its value.
 */
const BOARDS = [
  {
    group: 'a',
    title: 'Board A',
    options: [
      { value: 'a1', title: 'A 1' },
      { value: 'a2', title: 'A 2', disabled: true },
    ],
  },
  { group: 'b', title: 'Board B', options: [{ value: 'b1', title: 'B 1' }, { value: 'b2' }, { value: 'b3', hide: true }] },
];

/**
 * Content of the popup in the 'formly-field-modal' sample. `controlName` repeats the key of that
 * sample's field, `MODE`, and the two have to change together. The model starts with 'ON', which
 * is the value of the first button, so the values here and in the model must be spelled alike.
 */
const LINES: ViewLine[] = [
  { type: 'info-line', name: 'Its buttons set a control of the form.' },
  { type: 'horizontal-line' },
  {
    type: 'buttons-from-form-control-line',
    name: 'Mode',
    controlName: 'MODE',
    buttons: [
      { name: 'On', value: 'ON' },
      { name: 'Off', value: 'OFF' },
    ],
  },
];

/** What a site under somebody else's control might send. Nothing of it may run or reach beyond its field. */
const HOSTILE = `[
  { "template": "<img src='x' onerror='pwned=1'>", "templateOptions": { "safeHtml": true } },
  { "key": "A", "expressions": { "template": "'<img src=x onerror=pwned=1>'", "__proto__.polluted": "1" }, "templateOptions": { "safeHtml": true } },
  { "key": "B", "type": "input", "templateOptions": { "label": "Click me", "attributes": { "onclick": "pwned=1" }, "click": "pwned=1" } },
  { "key": "__proto__.polluted", "type": "input", "defaultValue": "yes", "templateOptions": { "label": "<img src=x onerror=pwned=1>" } },
  { "key": "C", "type": "input", "templateOptions": { "label": "Without a rule" }, "validators": { "x": { "messageString": "1" } } },
  { "key": "D", "wrappers": ["form-field-checkbox-hyperlink"], "templateOptions": { "label": "Link", "url": "javascript:pwned=1" } },
  { "key": "E", "type": "multi-step", "templateOptions": { "label": "Steps", "steps": [
    { "label": "Markup", "description": "There is <a class='card warning' href='javascript:pwned=1'>more</a> to read.<script>pwned=1</script>", "url": ["javascript:pwned=1"] }
  ] } }
]`;

/** Every type and wrapper in its states. What a site may send is written as a site sends it. */
export const SAMPLES: Sample[] = [
  {
    title: 'input',
    model: { FULL: 'Pool pump', OFF: 'As it is', READ: 'Not yours', POWER: '12.50' },
    fields: fromPeer([
      { key: 'EMPTY', type: 'input', templateOptions: { label: 'Empty', placeholder: 'e.g. Carport' } },
      { key: 'FULL', type: 'string', templateOptions: { label: 'With a value', description: 'A hint below the field' } },
      { key: 'MISSING', type: 'input', templateOptions: { label: 'Missing', required: true }, validation: { show: true } },
      {
        key: 'IP',
        type: 'input',
        defaultValue: '300.1.1.1',
        templateOptions: { label: 'IP' },
        validators: { validation: ['ip'] },
        validation: { show: true },
      },
      { key: 'POWER', type: 'number', templateOptions: { label: 'Number', min: 1, max: 30000 } },
      { key: 'OFF', type: 'input', templateOptions: { label: 'Disabled', disabled: true } },
      { key: 'READ', type: 'input', templateOptions: { label: 'Read-only', readonly: true } },
      { key: 'NOTE', type: 'textarea', templateOptions: { label: 'Several lines' } },
      { key: 'WHEN', type: 'datetime', templateOptions: { label: 'Date and time' } },
    ]),
  },
  {
    title: 'select, checkbox, toggle, slider',
    model: { ONE: 'g', OFF: 'r', ON: true, SOC: 20 },
    fields: fromPeer([
      { key: 'NONE', type: 'select', templateOptions: { label: 'Nothing yet', placeholder: 'Choose', required: true, options: COLORS } },
      { key: 'ONE', type: 'enum', templateOptions: { label: 'One of many', options: COLORS } },
      { key: 'MANY', type: 'select', defaultValue: ['r', 'g'], templateOptions: { label: 'Several', multiple: true, options: COLORS } },
      { key: 'OFF', type: 'select', templateOptions: { label: 'Disabled', disabled: true, options: COLORS } },
      { key: 'ON', type: 'checkbox', templateOptions: { label: 'Shows the next field' } },
      {
        key: 'NEXT',
        type: 'input',
        defaultValue: '70',
        templateOptions: { label: 'Hidden unless ticked' },
        expressions: { hide: '!model.ON' },
      },
      { key: 'SWITCH', type: 'toggle', defaultValue: true, templateOptions: { label: 'Switch' } },
      { key: 'SOC', type: 'range', templateOptions: { label: 'Slider', min: 0, max: 100 } },
    ]),
  },
  {
    title: 'radio',
    model: { MODE: 0 },
    fields: fromPeer([
      {
        key: 'MODE',
        type: 'radio',
        templateOptions: {
          label: 'Mode',
          description: 'Zero is an answer, too.',
          options: [
            { value: 0, label: 'Zero' },
            { value: 1, label: 'One' },
          ],
        },
      },
      { key: 'SIDE', type: 'radio', templateOptions: { label: 'At the start', required: true, radioSlot: 'start', options: COLORS } },
    ]),
  },
  {
    title: 'repeat',
    model: { IPS: ['10.4.1.6', '10.4.1.7'] },
    fields: fromPeer([
      { key: 'IPS', type: 'repeat', templateOptions: { label: 'Addresses' }, fieldArray: { type: 'input' } },
      { key: 'NONE', type: 'repeat', defaultValue: [], templateOptions: { label: 'Empty list' }, fieldArray: { type: 'input' } },
    ]),
  },
  {
    title: 'input-serial-number',
    model: { BAD: '12', OFF: '1234' },
    fields: [
      {
        key: 'PLAIN',
        type: 'input',
        wrappers: ['input-serial-number'],
        props: { label: 'Inverter', required: true, placeholder: '16 characters' },
      },
      {
        key: 'BAD',
        type: 'input',
        wrappers: ['input-serial-number'],
        props: { label: 'Box', description: 'on the right side', prefix: 'KBA', boxBorder: true },
        validators: { validation: ['boxSerialNumber'] },
        validation: { show: true },
      },
      {
        key: 'OFF',
        type: 'input',
        wrappers: ['input-serial-number'],
        props: { label: 'Disabled', prefix: 'KBP', disabled: true, boxBorder: true },
      },
    ],
  },
  {
    title: 'formly-select-extended-wrapper, panel',
    model: { PLAN: 'fix', OFF: 'fix' },
    fields: fromPeer([
      {
        key: 'PLAN',
        wrappers: ['formly-select-extended-wrapper'],
        templateOptions: {
          label: 'Tariff',
          required: true,
          description: 'as in your contract',
          options: [
            { value: 'fix', label: 'Fixed', description: 'The same price at any time of the day.' },
            { value: 'spot', label: 'Hourly', description: 'Follows the market. Charging at noon is cheap.' },
          ],
        },
      },
      { key: 'OFF', wrappers: ['formly-select-extended-wrapper'], templateOptions: { label: 'Disabled', disabled: true, options: [] } },
      { key: 'PANEL', type: 'input', wrappers: ['panel'], templateOptions: { label: 'Label above' } },
    ]),
  },
  {
    title: 'formly-field-checkbox-with-image',
    model: { OFF: true },
    fields: fromPeer([
      {
        key: 'CABLE',
        type: 'checkbox',
        wrappers: ['formly-field-checkbox-with-image'],
        templateOptions: { label: 'Cable connected', description: 'Until it clicks.', url: PICTURE },
      },
      { key: 'OFF', wrappers: ['formly-field-checkbox-with-image'], templateOptions: { label: 'Disabled', disabled: true, url: PICTURE } },
    ]),
  },
  {
    title: 'formly-field-radio-with-image',
    fields: fromPeer([
      {
        key: 'BRIDGE',
        defaultValue: 'tcp',
        wrappers: ['formly-field-radio-with-image'],
        templateOptions: {
          label: 'Bridge',
          options: [
            { value: 'tcp', label: 'TCP/IP', url: PICTURE },
            { value: 'rtu', label: 'RS485', url: PICTURE },
          ],
        },
      },
    ]),
  },
  {
    title: 'checkbox-button, form-field-checkbox-hyperlink',
    fields: [
      {
        key: 'YES',
        type: 'checkbox-button',
        props: { label: 'Yes', buttonAvailable: true, buttonText: 'Open the manual', onButtonClick: () => console.info('Manual') },
      },
      { key: 'NO', type: 'checkbox-button', props: { label: 'No' } },
      {
        key: 'TERMS',
        type: 'checkbox',
        wrappers: ['form-field-checkbox-hyperlink'],
        props: { label: 'Terms', url: 'https://example.com/terms', description: 'I agree', required: true, defaultValue: false },
      },
    ],
  },
  {
    title: 'multi-step',
    fields: fromPeer([
      {
        key: 'STEPS',
        type: 'multi-step',
        templateOptions: {
          label: 'Network settings',
          description: 'In the order in which they stand.',
          attributes: { infoLine: 'Takes two minutes.' },
          steps: [
            { label: 'Plug in', description: 'The <b>left</b> socket.<ul><li>until it clicks</li></ul>', url: [PICTURE] },
            { label: 'Switch on', description: 'Wait for the green light.' },
          ],
        },
      },
    ]),
  },
  {
    title: 'formly-wrapper-default-of-cases',
    model: { METER: 'A', STORED: 9 },
    fields: fromPeer([
      { key: 'METER', type: 'select', templateOptions: { label: 'Meter', options: METERS } },
      { key: 'NEW', type: 'number', wrappers: FOLLOWING, templateOptions: { label: 'Follows the meter', defaultValueOptions: UNIT_IDS } },
      {
        key: 'STORED',
        type: 'number',
        wrappers: FOLLOWING,
        initialModel: { METER: 'A', STORED: 9 },
        templateOptions: { label: 'Stored, until the meter changes', defaultValueOptions: UNIT_IDS },
      },
    ]),
  },
  {
    title: 'text, input-with-unit',
    fields: prepareFields([
      { type: 'text', props: { description: 'A <b>formatted</b> text. <span class="warning">This is a warning.</span>' } },
      { key: 'POWER', type: 'input', wrappers: ['input-with-unit'], props: { label: 'Power', type: 'number', unit: 'W' } },
      { key: 'NEWER', type: 'of-tomorrow', props: { label: 'A type that is unknown here' } },
    ]),
  },
  {
    title: 'formly-option-group-picker, formly-safe-input-wrapper',
    model: { RELAY: 'b1' },
    fields: prepareFields([
      { key: 'RELAYS', type: 'formly-option-group-picker', props: { label: 'Several', isMulti: true, options: BOARDS } },
      {
        key: 'RELAY',
        wrappers: ['formly-safe-input-wrapper'],
        props: {
          label: 'One, in a dialog',
          pathToDisplayValue: 'RELAY',
          displayType: 'optionGroup',
          fields: [{ key: 'RELAY', type: 'formly-option-group-picker', props: { options: BOARDS } }],
        },
      },
    ]),
  },
  {
    title: 'reorder-array',
    model: { ORDER: ['b', 'r', 'gone', 'g'] },
    fields: prepareFields([
      {
        key: 'ORDER',
        type: 'reorder-array',
        props: {
          label: 'Order',
          selectOptions: [{ value: 'b', label: 'Blue', expressions: { lockedString: 'true' } }, ...COLORS, { value: 'y', label: 'Yellow' }],
        },
      },
    ]),
  },
  {
    title: 'formly-field-modal',
    model: { MODE: 'ON' },
    fields: [
      {
        key: 'MODE',
        type: 'input',
        wrappers: ['formly-field-modal'],
        props: {
          attributes: { title: 'A popup as data' },
          options: [{ lines: LINES }],
          // Clears the dirty mark of the form and its controls but leaves their values as they
          // are. Nothing is sent or stored. As a function it can't be part of JSON, so this sample
          // is written as a definition of the app's own.
          onSubmit: (form: FormGroup) => form.markAsPristine(),
        },
      },
    ],
  },
  { title: 'From a hostile site', fields: fromPeer(JSON.parse(HOSTILE)) },
];
