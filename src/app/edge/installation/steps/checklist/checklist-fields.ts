/*
 * Builds the form fields of the inverter checklist for one grid code. Two helpers make the fields:
 * one for an item with a single tick, one for an item with several substeps. The fields are then
 * put in the order that ITEMS gives, each locked until those above it are done. The grid code
 * decides the voltage limit in the texts and the screens of one substep.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { settings } from '@environments/settings';
import type { Translate } from '@shared/type/translate';
import { GridSetting } from '../../enums';
import { picture } from '../../tables';
import { arePreviousFieldsChecked, type Item, ITEMS } from './order';

/** What depends on the grid code: the inverter's lower voltage limit, and the screens on which the code is chosen. */
const GRID_CODES = {
  [GridSetting.VDE_AR_N_4105]: { volts: 600, screens: ['country', 'grid-4105'] },
  [GridSetting.VDE_AR_N_4110]: { volts: 650, screens: ['grid-4110'] },
};

/**
 * The label is finished text, while the description is a key that is still to be translated.
 */
type Substep = [label: string, screens: string[], description?: string];

const screen = (name: string) => picture(`checklist/${name}`);

/** Descriptions may hold markup, and a password any sign. */
const asMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** What the installer does by hand in the inverter's own web interface. */
export function checklistFields(gridSetting: GridSetting, translate: Translate): FormlyFieldConfig[] {
  const { volts, screens } = GRID_CODES[gridSetting];
  // Passed to every text of the checklist, so a translation can use any of them without a change
  // here. 600 volts also appears as "600.0", with one decimal place.
  const values = { gridSetting, volts, voltageLimit: volts.toFixed(1), inverterPassword: asMarkup(settings.inverterPassword) };
  const text = (name: string, more?: object) => translate.instant(`INSTALLATION.PROTOCOL_CHECKLIST.${name}`, { ...values, ...more });

  // The description is translated only if there is one. Otherwise the key would end in
  // "undefined".
  const single = (label: string, shown: string, description?: string): FormlyFieldConfig => ({
    type: 'checkbox',
    wrappers: ['formly-field-checkbox-with-image'],
    props: { label: text(label), url: screen(shown), description: description && text(description) },
  });
  // Numbers come from the position in the list: the third of eight substeps gets currStep 3 and
  // totalStep 8. A substep may show more than one picture.
  const several = (props: object, substeps: Substep[]): FormlyFieldConfig => ({
    type: 'multi-step',
    props: {
      ...props,
      steps: substeps.map(([label, shown, description], index) => ({
        label: text('STEP', { currStep: index + 1, totalStep: substeps.length, description: label }),
        description: description && text(description),
        url: shown.map(screen),
      })),
    },
  });

  // The Record type demands a field for each item. The order written here has no effect, but the
  // letter F and the total of 8 in multiStepField are fixed by hand: they have to match its sixth
  // place in ITEMS and the number of its substeps.
  const fields: Record<Item, FormlyFieldConfig> = {
    connectInverter: single('CONNECT_INVERTER', 'cable'),
    ipAddress: several(
      {
        label: text('CHANGE_NETWORK_SETTINGS'),
        description: text('NETWORK_SETTINGS_NOTE'),
        attributes: { infoLine: text('NETWORK_SETTINGS_INFO') },
      },
      [
        ['Ethernet-Einstellungen öffnen', ['network-open']],
        ['Ethernet-Einstellungen bearbeiten', ['network-edit']],
        ['IP-Adresse speichern', ['network-save'], 'NETWORK_SETTINGS'],
      ],
    ),
    url: single('IP_ADDRESS', 'address', 'IP_ADDRESS_DESCRIPTION'),
    enterPassword: single('ENTER_PASSWORD', 'login', 'PASSWORD_DESCRIPTION'),
    startConfiguration: single('START_CONFIGURATION', 'wizard'),
    multiStepField: several({ label: text('MULTI_STEP', { listPosition: 'F', totalSteps: 8 }) }, [
      [text('STEP_1'), ['language']],
      [text('STEP_2'), screens, 'STEP_2_DESCRIPTION'],
      [text('STEP_3'), ['power-limit'], 'STEP_3_DESCRIPTION'],
      [text('STEP_4'), ['ip-static', 'ip-values'], 'STEP_4_DESCRIPTION'],
      [text('STEP_5'), ['time'], 'STEP_5_DESCRIPTION'],
      [text('STEP_6'), ['modbus'], 'STEP_6_DESCRIPTION'],
      [text('STEP_7'), ['options']],
      [text('STEP_8'), ['installer', 'finish'], 'STEP_8_DESCRIPTION'],
    ]),
    minVoltage: single('MIN_VOLTAGE', 'min-voltage', 'MIN_VOLTAGE_DESCRIPTION'),
    powerControl: single('POWER_CONTROL', 'power-control', 'POWER_CONTROL_DESCRIPTION'),
  };
  // Formly evaluates the expression again as the model changes, so ticking one item opens the
  // next. An item's own tick doesn't count, so the last one done can still be unticked.
  return ITEMS.map(key => ({
    ...fields[key],
    key,
    expressions: { 'props.disabled': ({ model }) => !arePreviousFieldsChecked(model, key) },
  }));
}
