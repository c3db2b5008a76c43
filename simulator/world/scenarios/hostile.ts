/*
 * Takes the family home and swaps its texts for markup, template braces, script-like strings and
 * names that objects inherit. A client that treats them as more than text gives itself away.
 */
import { component } from '../plans.ts';
import type { Scenario } from '../world.ts';
import { account, on } from './accounts.ts';
import { FAMILY_HOME } from './sites.ts';

/**
 * Rendered as HTML, the failing image runs its handler and changes the page title; shown as text,
 * nothing happens.
 */
const MARKUP = '<img src=x onerror="document.title=\'hacked\'"><b>fett</b>';

/** A site whose texts try to become markup, code or keys of something else. */
export function hostile(): Scenario {
  // The family home serves other scenarios too, so its parts are copied below and not changed.
  const { components, record } = FAMILY_HOME;
  // `meter1`, `meter2`, `evcs0` and `io0` replace components of the family home, because they come
  // after the spread. `constructor` becomes an ordinary own key, and `'__proto__'` is merely a
  // value here, so no prototype changes. The account splits its name at spaces, which makes `<img`
  // the first name.
  return {
    users: { 'owner@example.com': account(`${MARKUP} Eigner`, 'owner', on('owner', 'edge0')) },
    edges: {
      edge0: {
        ...FAMILY_HOME,
        record: { ...record, comment: `${MARKUP} {{ 7 * 7 }}`, producttype: '__proto__' },
        components: {
          ...components,
          meter1: component('Meter.Socomec.Threephase', MARKUP, { type: 'PRODUCTION' }),
          meter2: component('Meter.Socomec.Threephase', 'General', { type: 'PRODUCTION', '<script>': 'alert(1)' }),
          evcs0: component('Evcs.Keba.KeContact', 'x'.repeat(5_000)),
          constructor: component('Controller.Io.FixDigitalOutput', 'constructor'),
          io0: component('IO.KMtronic', 'javascript:alert(1)'),
        },
      },
    },
  };
}
