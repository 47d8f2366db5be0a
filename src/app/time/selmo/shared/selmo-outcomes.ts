import { Action } from '@ngrx/store';
import { ShowToastMessage, ShowTranslatedToast, ToastType } from '../../../core/errors/toast.actions';
import { Refusal } from '../../../core/http/retry-with-backoff';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';

export const SELMO_FAILURE = 'selmo.mob_unknown_system_error';

export const warningsOf = ({ messages }: SelmoValidationResult): readonly string[] => messages.map(({ text }) => text);

/** For what `Changes` sends: the server refuses with status 200 as well. Warnings alone mean that it was taken. */
export function accepted(answer: SelmoValidationResult): SelmoValidationResult {
  if (answer.hasErrors) throw new Refusal('Refused with a good status', warningsOf(answer).join(','));
  return answer;
}

export const succeeded = (translationKey: string): Action =>
  ShowTranslatedToast({ payload: { id: crypto.randomUUID(), translationKey, type: ToastType.Success } });
/** What the server has against it, in its own words. */
export const refused = ({ messages }: SelmoValidationResult): Action =>
  ShowToastMessage({
    payload: {
      id: crypto.randomUUID(),
      message: messages.map(({ text }) => text).join(','),
      type: ToastType.Danger,
    },
  });

/** With words of the server a change may still have been taken: these then come in place of the app's. */
export const toldOf = (answer: SelmoValidationResult, done: string): Action =>
  answer.hasErrors || answer.hasWarnings ? refused(answer) : succeeded(done);
