import { workPlaces } from './datasets';

export interface Field {
  readonly slug: string;
  readonly type_id: string;
  readonly label: string;
  readonly description?: string;
  readonly placeholder?: string;
  readonly required: boolean;
  readonly items?: readonly { readonly label: string; readonly value: string; readonly description: string }[];
  readonly multiple?: boolean;
  readonly dataset_id?: string;
  readonly validations?: readonly { readonly rule: string; readonly value?: unknown }[];
}
interface Condition {
  readonly fields_ids: readonly string[];
  readonly action: string;
  readonly tests: readonly {
    readonly field_id: string;
    readonly operator: string;
    readonly values: readonly string[];
  }[];
}
export interface RequestForm {
  readonly id: string;
  readonly name: string;
  readonly is_default: boolean;
  readonly category: string;
  readonly form_definition: {
    readonly description?: string;
    readonly fields: readonly Field[];
    readonly conditions: readonly Condition[];
  };
}

const field = (slug: string, type_id: string, label: string, more: Partial<Field> = {}): Field => ({
  ...{ slug, type_id, label, required: false },
  ...more,
});
const choices = (...texts: readonly (readonly [value: string, label: string, description?: string])[]) =>
  texts.map(([value, label, description = '']) => ({ value, label, description }));
const shownIf = (fields_ids: readonly string[], ...tests: readonly (readonly [field: string, value: string])[]) => ({
  fields_ids,
  action: 'display_if',
  tests: tests.map(([field_id, value]) => ({ field_id, operator: 'equals', values: [value] })),
});

/** Has a field of every type. Its rules hang on each other, and a field stands before the one that it depends on. */
const workPlace: RequestForm = {
  id: 'form-work-place',
  name: 'Adapt my work place',
  is_default: false,
  category: 'health',
  form_definition: {
    description: 'What you write here is read by the health team only.',
    fields: [
      field('about', 'title', 'Your work place'),
      field('privacy', 'help_text', '', {
        description: 'Write <b>no diagnosis</b>. We only need to know what would help. <script>alert(1)</script>',
      }),
      field('subject', 'text', 'What is it about?', { required: true, placeholder: 'A few words' }),
      field('note', 'file', 'Note of your doctor', { description: 'A photo will do.' }),
      field('since', 'date', 'Since when?', { validations: [{ rule: 'futureDate', value: 'false' }] }),
      field('urgency', 'radios', 'How urgent is it?', {
        required: true,
        items: choices(['now', 'I can’t work'], ['soon', 'Within a month'], ['later', 'There is time']),
      }),
      field('line', 'separator', ''),
      field('reason', 'radios_buttons', 'Why do you ask?', {
        items: choices(['health', 'My health'], ['tool', 'A tool that doesn’t fit']),
      }),
      field('aids', 'checkboxes', 'What would help?', {
        items: choices(['desk', 'A higher desk', 'Up to 120 cm'], ['chair', 'Another chair'], ['light', 'More light']),
      }),
      field('height', 'number', 'Height of the desk in cm', {
        required: true,
        validations: [
          { rule: 'greaterThan', value: 59 },
          { rule: 'lessThan', value: 131 },
        ],
      }),
      field('shift', 'dropdown', 'Your shift', {
        items: choices(['early', 'Early'], ['late', 'Late'], ['night', 'Night']),
      }),
      field('days', 'dropdown', 'Days on site', {
        multiple: true,
        placeholder: 'Any day',
        items: choices(
          ['mon', 'Monday'],
          ['tue', 'Tuesday'],
          ['wed', 'Wednesday'],
          ['thu', 'Thursday'],
          ['fri', 'Friday'],
        ),
      }),
      field('place', 'dataset', 'Where do you work?', { required: true, dataset_id: workPlaces.id }),
      field('contact', 'email', 'Private e-mail address'),
      field('details', 'paragraph', 'Tell us more', { required: true, validations: [{ rule: 'noWhitespace' }] }),
      field('consent', 'checkbox', 'You may speak with my manager about it'),
    ],
    conditions: [
      shownIf(['note', 'since'], ['reason', 'health']),
      shownIf(['aids'], ['urgency', 'soon']),
      shownIf(['aids'], ['urgency', 'now']),
      shownIf(['height'], ['aids', 'desk']),
      { fields_ids: ['contact'], action: 'mark_if', tests: [] },
    ],
  },
};

const payQuestion: RequestForm = {
  id: 'form-pay',
  name: 'My pay is wrong',
  is_default: false,
  category: 'pay',
  form_definition: {
    fields: [
      field('subject', 'text', 'Subject', { required: true }),
      field('payday', 'date', 'Which pay day?'),
      field('details', 'paragraph', 'What is wrong?', { required: true }),
      field('proof', 'file', 'Pay slip or photo'),
    ],
    conditions: [],
  },
};

const withoutDefault = ['moving', 'law', 'visas'];

/** Every form; most categories have a default one for whatever fits none of the others. */
export const formsFor = (categorySlugs: readonly string[]): readonly RequestForm[] => [
  workPlace,
  payQuestion,
  ...categorySlugs
    .filter((slug) => !withoutDefault.includes(slug))
    .map((category): RequestForm => ({
      id: `form-any-${category}`,
      name: 'Ask HR',
      is_default: true,
      category,
      form_definition: {
        fields: [
          field('subject', 'text', 'Subject', { required: true }),
          field('details', 'paragraph', 'Your question', { required: true }),
          field('until', 'date', 'Until when?'),
        ],
        conditions: [],
      },
    })),
];
