import { Refusal } from '../../../core/http/retry-with-backoff';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';

export const warningsOf = ({ messages }: SelmoValidationResult): readonly string[] => messages.map(({ text }) => text);

/** For what `Changes` sends: the server refuses with status 200 as well. Warnings alone mean that it was taken. */
export function accepted(answer: SelmoValidationResult): SelmoValidationResult {
  if (answer.hasErrors) throw new Refusal('Refused with a good status', warningsOf(answer).join(','));
  return answer;
}
