import { showFailure } from '../core/errors/toast.actions';
import { isUnanswered } from '../core/http/retry-with-backoff';

/**
 * Tells that a change has failed. When no answer came, the server may have carried it out: whoever is told to try again
 * would send it twice.
 */
export function showFailedChange(error: unknown): ReturnType<typeof showFailure> {
  return showFailure(failedChangeText(error));
}

/** Whoever is told to look whether it went through must see it as it is now. */
export const afterNoAnswer = <T>(error: unknown, ...reloads: readonly T[]): readonly T[] =>
  isUnanswered(error) ? reloads : [];

export const failedChangeText = (error: unknown, refused = 'mobile.profile.errorMessage'): string =>
  isUnanswered(error) ? 'mobile.people.change.noAnswer' : refused;
