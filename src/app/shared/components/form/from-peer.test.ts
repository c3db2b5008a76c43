import { expect, test } from 'vitest';
import { fromPeer } from './from-peer';

/** As it comes over the wire: there, "__proto__" is a name like any other. */
const described = (json: string) => fromPeer([JSON.parse(json)])[0];

test('what describes a field passes, also in groups, lists and popups', () => {
  const [group] = fromPeer([
    {
      key: 'GROUP',
      fieldGroup: [
        null,
        {
          key: 'evcs.ids',
          type: 'repeat',
          wrappers: ['panel'],
          defaultValue: [],
          templateOptions: { label: 'Stations', fields: [{ key: 'A', templateOptions: { blur: 1 } }] },
          fieldArray: { type: 'input', validators: { validation: ['ip'] } },
          expressionProperties: { 'templateOptions.disabled': 'model.A' },
          hideExpression: '!model.ON',
        },
      ],
    },
  ]);
  expect(group).toEqual({
    key: ['GROUP'],
    props: {},
    expressions: {},
    fieldGroup: [
      {
        key: ['evcs.ids'],
        type: 'repeat',
        wrappers: ['panel'],
        defaultValue: [],
        props: { label: 'Stations', fields: [{ key: ['A'], props: {}, expressions: {} }] },
        fieldArray: { type: 'input', props: {}, expressions: {}, validators: { validation: ['ip'] } },
        expressions: { hide: '!model.ON', 'templateOptions.disabled': 'model.A' },
      },
    ],
  });
});

const harmless = { key: ['A'], props: {}, expressions: {} };

test.each([
  ['markup', '{"key":"A","template":"<img onerror=alert(1)>","templateOptions":{"safeHtml":true}}', harmless],
  ['hooks', '{"key":"A","hooks":{"onInit":"x"},"parsers":["x"],"props":{"click":"x","onButtonClick":"x"}}', harmless],
  [
    'active attributes',
    '{"key":"A","props":{"attributes":{"onclick":"x","STYLE":"x","srcdoc":"x"}}}',
    { ...harmless, props: { attributes: {} } },
  ],
  [
    'addresses that run',
    '{"key":"A","props":{"url":"java\\nscript:x","steps":[{"url":["assets/a.svg","javascript:x","https://example.com/b.png"]}]}}',
    { ...harmless, props: { url: '', steps: [{ url: ['assets/a.svg', 'https://example.com/b.png'] }] } },
  ],
  ['a validator without a rule', '{"key":"A","validators":{"x":{"messageString":"m"}}}', { ...harmless, validators: {} }],
  [
    'expressions that reach further than the field',
    '{"key":"A","expressions":{"__proto__.x":"1","template":"1","props.safeHtml":"1","props.attributes":"1","model.B":"1","props.label":"model.A"}}',
    { ...harmless, expressions: { 'props.label': 'model.A' } },
  ],
])('%s stay behind', (_, json, field) => {
  expect(described(json)).toEqual(field);
});

test.each([
  ['{"key":"__proto__.polluted","defaultValue":1}', { key: ['__proto__.polluted'] }],
  ['{"props":{"__proto__":{"polluted":1}}}', { props: {} }],
])('%s changes no other object', (json, field) => {
  expect(described(json)).toMatchObject(field);
  expect({}).not.toHaveProperty('polluted');
});

test.each([
  ['{"key":["constructor","prototype","x"]}', "can't be called constructor"],
  ['{"type":"formly-template"}', 'needs "formly-template"'],
  ['{"wrappers":["unheard-of"]}', 'needs "unheard-of"'],
  ['{"validators":{"validation":["unheard-of"]}}', 'needs "unheard-of"'],
  ['{"expressions":{"hide":"alert(1)"}}', 'Unreadable expression'],
])('%s is refused before anything is drawn', (json, reason) => {
  expect(() => described(json)).toThrow(reason);
});
