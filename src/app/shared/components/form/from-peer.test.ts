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
  // The null entry is dropped, `templateOptions` arrives as `props`, and `hideExpression` joins
  // the other expressions as `hide`. The key stays one name in a list, since a dot in a text would
  // lead into a deeper record. `blur` is missing because the fields of a dialog are filtered like
  // any others.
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
        expressions: { hide: expect.any(Function), 'templateOptions.disabled': expect.any(Function) },
      },
    ],
  });
});

/**
 * What is left of a field with the key A when all else is dropped. The cases below add only what
 * survives.
 */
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
    { ...harmless, expressions: { 'props.label': expect.any(Function) } },
  ],
  ['expressions that bring in unchecked definitions', '{"key":"A","expressions":{"props.fields":"model.B","props.options":"7"}}', harmless],
  [
    'members that the form generator would stumble over',
    '{"key":"A","className":5,"validation":5,"fieldArray":{},"props":{"translate":true}}',
    harmless,
  ],
])('%s stay behind', (_, json, field) => {
  // These fields stay drawable and lose single members. The line break inside "javascript" matters
  // because browsers drop it when they read an address. `fieldArray` goes because only a `repeat`
  // has one, and `translate` because there is no label to look up.
  expect(described(json)).toEqual(field);
});

test.each([
  ['{"key":"__proto__.polluted","defaultValue":1}', { key: ['__proto__.polluted'] }],
  ['{"props":{"__proto__":{"polluted":1}}}', { props: {} }],
])('%s changes no other object', (json, field) => {
  expect(described(json)).toMatchObject(field);
  // A new object would inherit `polluted` if converting the field had written to the shared
  // prototype.
  expect({}).not.toHaveProperty('polluted');
});

test.each([
  ['{"key":["constructor","prototype","x"],"type":"input","defaultValue":1}', {}],
  ['{"key":"hasOwnProperty","fieldGroup":[]}', {}],
  ['{"key":"A","type":"formly-template","defaultValue":1}', { key: ['A'], defaultValue: 1 }],
  ['{"key":"A","type":"input","wrappers":["unheard-of"]}', { key: ['A'] }],
  ['{"key":"A","type":"input","validators":{"validation":["unheard-of"]}}', { key: ['A'] }],
  ['{"key":"A","type":"input","props":{"pattern":"(","required":true}}', { key: ['A'], props: { required: true } }],
  ['{"key":"A","type":"new","expressions":{"hide":"model.B"}}', { key: ['A'], expressions: { hide: expect.any(Function) } }],
])('%s gives way to a notice that keeps its value', (json, kept) => {
  expect({ ...described(json), validators: undefined }).toEqual({ type: 'unsupported', props: {}, expressions: {}, ...kept });
});

test('the fields under an unknown check keep their values, and a key has one shape', () => {
  const input = (key: unknown) => ({ key, type: 'input' });
  const [group, ...others] = fromPeer([
    { validators: { validation: ['unheard-of'] }, fieldGroup: [input('A')] },
    input('A'),
    input(['A', 'B']),
    { key: 'A', fieldGroup: [] },
  ]);
  expect([...group.fieldGroup!, ...others].map(({ key, type }) => `${key} ${type}`)).toEqual([
    'A unsupported',
    'A input',
    'undefined unsupported',
    'undefined unsupported',
  ]);
});

test.each([
  ['hide', 'model.LIST', true],
  ['props.min', 'model.N + 1', 3],
  ['props.label', 'field', '[object]'],
  ['props.pattern', "'('", expect.objectContaining({ source: '(?!)' })],
])('the expression for %s, %s, gives %j', (target, text, value) => {
  const [{ expressions }] = fromPeer([{ expressions: { [target]: text } }]);
  // The field passed in has no parent, so `variablesOf` takes its own model. The empty list counts
  // as true for a switch, the field itself shrinks to a plain text, and the broken pattern gives
  // way to one that matches nothing.
  expect((expressions![target] as (field: object) => unknown)({ model: { LIST: [], N: 2 } })).toEqual(value);
});

test.each([
  ['groups', '{"fieldGroup":[', ']}'],
  ['dialogs', '{"props":{"fields":[', ']}}'],
  ['props', '{"props":', '}'],
])('%s without end are cut off', (_, open, close) => {
  // `shallowEnough` empties whatever lies 3 * 8 + 12 = 36 levels down, before any other function
  // walks through the definition. For nested props that is the only limit, as the one on groups
  // doesn't count them.
  expect(JSON.stringify(described(`${open.repeat(50_000)}{}${close.repeat(50_000)}`)).length).toBeLessThan(1000);
});

test('a form with an unreadable expression is refused before anything is drawn', () => {
  // The error comes while the definitions are converted, not when the field is first hidden or
  // shown, so the caller gets no list at all.
  expect(() => described('{"expressions":{"hide":"alert(1)"}}')).toThrow('Unreadable expression');
});
