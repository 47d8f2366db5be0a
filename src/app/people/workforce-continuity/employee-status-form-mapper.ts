import { FormBuilder, Validators } from '@angular/forms';
import {
  CheckPages,
  ChoiceType,
  EmployeeStatusForm,
  MatchingCheck,
  Question,
  StatusSubmission,
} from './workforce-continuity.model';

/** Every control holds a text, or a list of them. */
export const toAnswers = (value: unknown): readonly string[] =>
  (Array.isArray(value) ? (value as unknown[]) : [value]).filter(
    (answer): answer is string => typeof answer === 'string' && answer.trim() !== '',
  );

/** A question of a kind that this app can't show must not hold anybody up. */
const rulesOf = ({ optional, choiceType }: Question) =>
  optional || !Object.hasOwn(ChoiceType, choiceType) ? [] : [Validators.required, Validators.pattern(/\S/)];

/** Between the pages that the server asks and the form that the employee fills in. */
export const EmployeeStatusFormMapper = {
  buildForm({ pages, consents, matchingChecks }: CheckPages, builder: FormBuilder): EmployeeStatusForm {
    return {
      formData: (pages ?? []).map(({ text, questions }) => ({
        text,
        questionGroups: questions,
        formGroup: builder.group(
          Object.fromEntries(
            questions.map((question) => [
              question.id,
              // who wasn't asked yet has nothing to answer
              builder.control({ value: null, disabled: !!question.askedAfter }, rulesOf(question)),
            ]),
          ),
        ),
      })),
      consents: consents ?? [],
      matchingChecks: matchingChecks ?? [],
    };
  },

  buildSubmission(
    matchingChecks: readonly MatchingCheck[],
    { formData }: Pick<EmployeeStatusForm, 'formData'>,
  ): StatusSubmission {
    const answers = formData.flatMap(({ formGroup, questionGroups }) =>
      questionGroups.flatMap(({ id }) => {
        const control = formGroup.controls[id];
        const given = control?.enabled ? toAnswers(control.value) : [];
        return given.length > 0 ? [{ questionId: id, answers: given }] : [];
      }),
    );
    return { matchingChecks, answers };
  },
};
