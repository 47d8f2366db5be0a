import { Action } from '@ngrx/store';
import { ShowToastMessage, ShowTranslatedToast, ToastType } from '../../../core/errors/toast.actions';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';

export const SELMO_FAILURE = 'selmo.mob_unknown_system_error';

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
