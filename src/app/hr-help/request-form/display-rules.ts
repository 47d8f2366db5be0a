import {
  DISPLAY_IF,
  EQUALS,
  HrsdConditionTest,
  HrsdFormCondition,
  HrsdFormField,
  HrsdRequestForm,
} from '../core/request-form.records';
import { kindOf } from './field-types';

type ValueOf = (field: HrsdFormField) => unknown;

/**
 * The slugs of the fields that are on show. One governing rule that holds is enough, and a rule needs all of its tests. A
 * hidden field answers no test, so hiding one may hide the next, which may stand before it.
 */
export function shownFields({ form_definition }: Pick<HrsdRequestForm, 'form_definition'>, valueOf: ValueOf) {
  const { fields, conditions } = form_definition;
  const rules = (conditions ?? []).filter(({ action }) => action === DISPLAY_IF);
  let shown: ReadonlySet<string> = new Set(fields.map(({ slug }) => slug));
  for (;;) {
    const answering = fields.filter(({ slug }) => shown.has(slug));
    const next = new Set(
      answering
        .filter(({ slug }) => {
          const governing = rules.filter(({ fields_ids }) => fields_ids.includes(slug));
          return governing.length === 0 || governing.some((rule) => holds(rule, answering, valueOf));
        })
        .map(({ slug }) => slug),
    );
    // only ever fewer: hiding a field makes no test true
    if (next.size === shown.size) return next as ReadonlySet<string>;
    shown = next;
  }
}

const holds = ({ tests }: HrsdFormCondition, answering: readonly HrsdFormField[], valueOf: ValueOf): boolean =>
  tests.every((test) => passes(test, answering, valueOf));

function passes(
  { field_id, operator, values }: HrsdConditionTest,
  answering: readonly HrsdFormField[],
  valueOf: ValueOf,
): boolean {
  const field = answering.find(({ slug }) => slug === field_id);
  const kind = field && kindOf(field);
  const wanted = values[0] ?? undefined;
  if (operator !== EQUALS || !kind) return false;
  // a text or a tick can't be compared: such a test holds only when it names no value
  return kind.tested ? kind.tested(valueOf(field)).includes(wanted) : wanted === undefined;
}
