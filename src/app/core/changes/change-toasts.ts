/*
 * Turns the outcome of a change into the toast action that tells the user of it, or into null
 * where no toast is due. `toastOf` chooses by the kind of outcome; the helpers find the words,
 * which come from the server, from the change or from a translation key. `toast` then builds one
 * of two actions, depending on whether the words are ready text or a key. Nothing is dispatched
 * here; that is left to the caller.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Action } from '@ngrx/store';
import { getDefaultError } from '../errors/error-messages';
import { ShowToastMessage, ShowTranslatedToast, ToastType } from '../errors/toast.actions';
import { Refusal } from '../http/retry-with-backoff';
import { LocalizedString } from '../text/localized-string';
import { Change, Outcome, Words } from './change';
import { WorkflowResponse } from './workflow-response';

/** Warnings are sentences of their own. */
const WARNING_TIME = 10_000;

/** What the user is told of a change; nothing where the page shows it, or where nothing has happened. */
export function toastOf<Answer>(change: Change<Answer>, outcome: Outcome<Answer>): Action | null {
  // Without `refused` every failure stays silent, 'unanswered' and 'offline' included. Null is not
  // undefined: it gets past this line, and a refusal then still shows what the server said.
  if (change.refused === undefined && !['saved', 'pending'].includes(outcome.kind)) return null;
  switch (outcome.kind) {
    case 'saved':
      return savedToast(change, outcome.answer);
    case 'pending':
      return toast('mobile.core.successfullySubmittedRequest', ToastType.Success);
    case 'refused': {
      const words = refusalOf(change, outcome.error);
      return words === null ? null : toast(words, ToastType.Danger, buttonOf(change));
    }
    case 'unanswered': {
      const { lookAt } = change;
      // A string is the key of a page's title and fills `place` in the common sentence; an object
      // brings a whole sentence of its own.
      return typeof lookAt === 'string'
        ? toast('mobile.change.unanswered', ToastType.Danger, {}, { place: { translationKey: lookAt } })
        : toast(lookAt.sentence, ToastType.Danger);
    }
    case 'offline':
      return toast('mobile.change.offline', ToastType.Danger, buttonOf(change));
    case 'withdrawn':
      return null;
  }
}

export function refusalOf({ refused }: Pick<Change, 'refused'>, error: unknown): Words | null {
  // A function has the last word: the server's text is not consulted, and its null means no toast.
  if (typeof refused === 'function') return refused(error);
  const value = wordsOf(error);
  // The server's words win over those of the change, which stand in only when there are none.
  return value ? { value } : (refused ?? null);
}

/** What a server itself says to the user about a refusal. */
function wordsOf(error: unknown): string | undefined {
  if (error instanceof Refusal) return error.words;
  const body = (error instanceof HttpErrorResponse ? error.error : error) as WorkflowResponse | null;
  const said = Array.isArray(body?.messages) ? body.messages.join(' ') : undefined;
  // `||` also passes over the empty string that an empty `messages` list gives when joined, so the
  // default error gets its turn.
  return said || (getDefaultError(error)?.message ?? undefined);
}

function savedToast<Answer>({ saved, warnings }: Change<Answer>, answer: Answer): Action | null {
  const words = typeof saved === 'function' ? saved(answer) : saved;
  if (!words) return null;
  // No `warnings` function gives undefined and an empty list gives '', so both end in the plain
  // success toast.
  const said = warnings?.(answer).join(' ');
  if (!said) return toast(words, ToastType.Success);
  const params = { saved: typeof words === 'string' ? { translationKey: words } : words, warnings: said };
  return toast('mobile.change.savedWithWarnings', ToastType.Success, { duration: WARNING_TIME }, params);
}

const buttonOf = ({ tryAgain }: Pick<Change, 'tryAgain'>) =>
  tryAgain ? { button: { translationKey: 'mobile.common.tryAgain', action: tryAgain } } : {};

function toast(
  words: Words,
  type: ToastType,
  more: Partial<ReturnType<typeof ShowToastMessage>['payload']> = {},
  translationParams?: Readonly<Record<string, string | LocalizedString>>,
): Action {
  // `more` is spread last, so a duration or button given there is kept. Each toast gets an id of
  // its own.
  const options = { id: crypto.randomUUID(), type, ...more };
  const { translationKey = '', value }: LocalizedString = typeof words === 'string' ? { translationKey: words } : words;
  // Ready text takes precedence over a key, and the parameters travel only with a key.
  return value
    ? ShowToastMessage({ payload: { ...options, message: value } })
    : ShowTranslatedToast({ payload: { ...options, translationKey, ...(translationParams && { translationParams }) } });
}
