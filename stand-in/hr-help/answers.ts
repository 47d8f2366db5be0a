import { isRecord } from '../frame/shape';
import { knownPath } from './datasets';
import type { Field, RequestForm } from './forms';
import { refusal } from './refusal';

export interface FileReference {
  readonly id: string;
  readonly name: string;
}
/** What is kept of a request or a draft. */
export interface Answers {
  /** By the field's slug, as forms give them back. */
  readonly values: Readonly<Record<string, readonly unknown[]>>;
  readonly attachments: readonly FileReference[];
}
type FindFile = (id: string) => FileReference | undefined;

const isText = (value: unknown): value is string => typeof value === 'string';

function parsedPath(value: unknown) {
  try {
    const chosen: unknown = JSON.parse(String(value));
    return Array.isArray(chosen) && chosen.every((one) => isRecord(one) && isText(one['id']))
      ? knownPath(chosen as { id: string }[])
      : undefined;
  } catch {
    return undefined;
  }
}

/** The answer as it is kept, or undefined when the field can't hold it. */
function kept({ type_id, items = [], multiple }: Field, values: readonly unknown[], find: FindFile) {
  const [value] = values;
  const isItem = (one: unknown): boolean => items.some((item) => item.value === one);
  if (type_id === 'checkboxes' || (type_id === 'dropdown' && multiple))
    return values.every(isItem) ? values : undefined;
  if (values.length !== 1) return undefined;
  switch (type_id) {
    case 'text':
    case 'paragraph':
    case 'email':
      return isText(value) || value === null ? values : undefined;
    case 'radios':
    case 'radios_buttons':
    case 'dropdown':
      return value === null ? [] : isItem(value) ? values : undefined;
    case 'checkbox':
      return typeof value === 'boolean' || value === null ? values : undefined;
    case 'number':
      return isText(value) && (value === '' || Number.isFinite(Number(value))) ? values : undefined;
    case 'date':
      return isText(value) && /^(?:\d{4}-\d\d-\d\d)?$/.test(value) ? values : undefined;
    case 'dataset':
      return parsedPath(value);
    case 'file': {
      const file = isRecord(value) && isText(value['upload_id']) ? find(value['upload_id']) : undefined;
      return file && [{ id: file.id, filename: file.name }];
    }
    default:
      return undefined;
  }
}

/** Answers of a body that replace those before; files that it names join them. */
export function takeAnswers(
  form: RequestForm,
  { form_data, attachment_upload_ids }: Readonly<Record<string, unknown>>,
  before: Answers,
  find: FindFile,
): Answers {
  if (!Array.isArray(form_data) || !Array.isArray(attachment_upload_ids))
    throw refusal(400, 'form_data and attachment_upload_ids are lists');
  const values = { ...before.values };
  for (const answer of form_data as unknown[]) {
    const given = isRecord(answer) && Array.isArray(answer['values']) ? answer : undefined;
    const field = form.form_definition.fields.find(({ slug }) => slug === given?.['field_id']);
    const taken = field && kept(field, given?.['values'] as unknown[], find);
    if (!field || !taken) throw refusal(422, `The form can’t hold the answer ${JSON.stringify(answer)}`);
    values[field.slug] = taken;
  }
  const added = (attachment_upload_ids as unknown[]).map((id) => {
    const file = find(String(id));
    if (!file) throw refusal(422, `Nobody has uploaded the file ${String(id)}`);
    return file;
  });
  const attachments = [...before.attachments.filter(({ id }) => !added.some((file) => file.id === id)), ...added];
  return { values, attachments };
}

const isAnswered = (values: readonly unknown[] = []): boolean =>
  values.some((value) => value !== null && value !== '' && value !== false);

/** A draft may lack what a request needs. Fields that rules can hide are left to the form. */
export function requireAnswers({ form_definition: { fields, conditions } }: RequestForm, { values }: Answers): void {
  const governed = conditions.flatMap(({ fields_ids }) => fields_ids);
  const missing = fields.find((one) => one.required && !governed.includes(one.slug) && !isAnswered(values[one.slug]));
  if (missing) throw refusal(422, `“${missing.label}” needs an answer`);
}

/** The form with what somebody has filled in. */
export const filledIn = ({ category: _, ...form }: RequestForm, { values }: Answers) => ({
  ...form,
  form_definition: {
    ...form.form_definition,
    fields: form.form_definition.fields.map((one) => ({ ...one, values: values[one.slug] ?? [] })),
  },
});
