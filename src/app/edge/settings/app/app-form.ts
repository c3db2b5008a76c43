import { eachField, type PreparedField, prepareFields } from '@shared/components/form/prepare';
import { withoutHidden } from '@shared/components/form/without-hidden';
import type { AppAssistant, AppProperties, AppSettings } from '@shared/jsonrpc/app-manager';

/** The form holds an instance's name among its properties, under this key. */
const ALIAS = 'ALIAS';

/** The site's form ready to be drawn, with a field for the name where it has none. Each call makes new fields. Throws if it can't be read. */
export function postprocess(assistant: AppAssistant): Omit<AppAssistant, 'fields'> & { fields: PreparedField[] } {
  const fields = prepareFields(assistant.fields);
  if (!eachField(fields).some(({ key }) => String(key) === ALIAS)) {
    fields.unshift({ key: ALIAS, type: 'input', props: { label: 'Alias' }, defaultValue: assistant.alias });
  }
  return { ...assistant, fields };
}

export function toModel({ alias, properties }: AppSettings): AppProperties {
  return { [ALIAS]: alias, ...structuredClone(properties) };
}

export function toSettings(fields: readonly PreparedField[], model: AppProperties): AppSettings {
  const { [ALIAS]: alias, ...properties } = withoutHidden(fields, model);
  return { alias: alias as string, properties };
}
