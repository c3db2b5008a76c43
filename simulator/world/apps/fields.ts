/*
 * Builds the form fields of the apps as plain JSON. The simple builders return new objects, and
 * the special ones spread such a field and add to it. Since functions can't go over the wire,
 * rules that depend on what the user has entered are written as expression strings for the
 * receiving form to evaluate.
 */
import type { Json, JsonObject } from '../../json.ts';
import { implementing } from '../config.ts';
import type { Edge } from '../edge.ts';
import { NATURE } from '../natures.ts';

// The fields of the apps' forms, as they go over the wire.

export function note(description: string): JsonObject {
  return { type: 'text', templateOptions: { description } };
}

export function input(key: string, label: string, options: JsonObject = {}): JsonObject {
  // The options come last, so { required: false } makes a field optional.
  return { key, type: 'input', templateOptions: { label, required: true, ...options } };
}

export function ipAddress(defaultValue: string): JsonObject {
  return { ...input('IP', 'IP-Adresse'), defaultValue, validators: { validation: ['ip'] } };
}

/**
 * Limits that are passed replace the default as a whole: { max: 10 } alone drops the minimum of 0.
 */
export function amount(key: string, label: string, unit: string, defaultValue: number, limits: JsonObject = { min: 0 }): JsonObject {
  return { ...input(key, label, { type: 'number', unit, ...limits }), defaultValue, wrappers: ['input-with-unit'] };
}

export function checkbox(key: string, label: string): JsonObject {
  return { key, type: 'checkbox', templateOptions: { label } };
}

/** The first option is the default. */
export function select(key: string, label: string, labels: Record<string, string>): JsonObject {
  // Needs at least one label. Keys that look like whole numbers are listed first in ascending
  // order, so of "10" and "2" the default is "2", whatever the order in the source.
  const options = Object.entries(labels).map(([value, label]) => ({ value, label }));
  return { key, type: 'select', defaultValue: options[0].value, templateOptions: { label, required: true, options } };
}

export function checked(field: JsonObject, expressionString: string, messageString: string): JsonObject {
  // Replaces the field's validators, so a field from ipAddress() would lose its "ip" check.
  return { ...field, validators: { rule: { expressionString, messageString } } };
}

/** A line that opens a dialog with the outputs of all relay boards. Those that another app switches can't be chosen. */
export function relay(edge: Edge, key: string, label: string, { isMulti = false, notIn = '' } = {}): JsonObject {
  // Collects the property values of all installed apps, with lists flattened. Values that aren't
  // relays do no harm, as they equal no "id/channel" address.
  const taken: Json[] = edge.apps.instances.flatMap(({ properties }) => Object.values(properties).flat());
  const groups = implementing(edge.config, NATURE.output).map(id => ({
    group: id,
    title: edge.config.components[id].alias,
    options: edge
      .listChannels(id)
      .filter(channel => /^(Relay|Digital)/.test(String(channel['id'])))
      .map(channel => {
        const value = `${id}/${channel['id']}`;
        // True if the form was opened with this output already chosen, so that an app can keep its
        // own relay.
        const isOwn = `initialModel.${key} == '${value}'`;
        // If io0/Relay1 is in use, the option is disabled unless it was the initial value of this
        // field. With isMulti, use by another app doesn't disable it. notIn names a second field
        // of the same form, whose current choice is disabled too.
        const isTaken = taken.includes(value) && !isMulti ? `!(${isOwn})` : 'false';
        return {
          value,
          title: String(channel['id']).replace('Relay', 'Relais ').replace('DigitalOutput', 'Ausgang '),
          hide: channel['accessMode'] !== 'RW',
          expressions: { disabledString: notIn ? `${isTaken} || model.${notIn} == '${value}'` : isTaken },
        };
      }),
  }));
  const picker = { options: groups, isMulti, required: true, missingOptionsText: 'Kein Relais gefunden' };
  return {
    key,
    type: 'input',
    wrappers: ['formly-safe-input-wrapper'],
    templateOptions: {
      label,
      required: true,
      pathToDisplayValue: key,
      displayType: 'optionGroup',
      fields: [{ key, type: 'formly-option-group-picker', templateOptions: picker }],
    },
  };
}
