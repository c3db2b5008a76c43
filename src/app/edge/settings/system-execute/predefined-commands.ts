/*
 * Describes the ready-made commands: a label, the form fields that one may need, and how its shell
 * text is built from the inputs. The builders hand the inputs to the functions of shell-commands,
 * which check them again, so a text never depends on the form's validation alone.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { settings } from '@environments/settings';
import { WITHOUT_BLANKS } from '@shared/components/form/without-blanks';
import { BRANCH_NAME, branchCommand, FIXED_COMMANDS, IP_ADDRESS, pingCommand } from '../shell-commands';

/** What the user has said about the chosen command. */
export interface CommandInputs {
  ip?: string;
  name?: string;
  free?: string;
  force?: boolean;
}

export interface PredefinedCommand {
  readonly label: string;
  fields?(): FormlyFieldConfig[];
  /** Null until the inputs are complete and harmless. */
  build(inputs: CommandInputs): string | null;
}

/**
 * Marks the list entry that reveals the free text field. It isn't used as a branch name itself:
 * build then takes what was typed.
 */
const OTHER = 'other';

function checkedText(key: string, props: FormlyFieldConfig['props'], what: string): FormlyFieldConfig {
  // Replaces the message for a failed pattern and quotes the input, as in: "1.2.3" is not a valid
  // IP Address.
  const pattern = (_: unknown, field: FormlyFieldConfig) => `"${field.formControl!.value}" is not a valid ${what}`;
  return { key, type: 'input', parsers: WITHOUT_BLANKS, props, validation: { messages: { pattern } } };
}

/**
 * The keys are identifiers, not just names: the template of the choice compares with 'branch' to
 * show the missing settings there.
 */
export const COMMANDS: Record<string, PredefinedCommand> = {
  ping: {
    label: 'Ping device in network',
    // A function, so that each choice gets field objects of its own, and no state of an earlier
    // form stays in them.
    fields: () => [
      checkedText('ip', { label: 'IP-Address', placeholder: '192.168.0.1', required: true, pattern: IP_ADDRESS }, 'IP Address'),
    ],
    build: ({ ip = '' }) => pingCommand(ip),
  },
  branch: {
    label: 'Update system from branch',
    fields: () => [
      {
        key: 'name',
        type: 'select',
        props: {
          label: 'Branch Predefined',
          placeholder: 'main',
          required: true,
          options: [
            { value: 'main', label: 'main' },
            { value: 'develop', label: 'develop' },
            { value: OTHER, label: 'Other branch...' },
          ],
        },
      },
      {
        ...checkedText('free', { label: 'Branch', placeholder: 'main', pattern: BRANCH_NAME }, 'branch name'),
        expressions: { hide: field => field.model.name !== OTHER },
      },
      { key: 'force', type: 'toggle', defaultValue: false, props: { label: 'Force update?' } },
    ],
    // Null until something is picked, for the placeholder is no choice. With develop and force,
    // the script is run with "-f -b develop".
    build: ({ name, free = '', force = false }) => (name ? branchCommand(settings, name === OTHER ? free : name, force) : null),
  },
  'query-status': { label: 'Status Systemupdate abfragen', build: () => FIXED_COMMANDS.updateStatus },
  'ardenix-restart': { label: 'Restart Ardenix Edge service', build: () => FIXED_COMMANDS.restartEdge },
  'pagekite-log': { label: 'Show Pagekite log', build: () => FIXED_COMMANDS.remoteServiceLog },
  'pagekite-restart': { label: 'Restart Pagekite', build: () => FIXED_COMMANDS.restartRemoteService },
};
