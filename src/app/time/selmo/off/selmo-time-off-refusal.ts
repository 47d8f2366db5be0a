import { Observable, OperatorFunction, map } from 'rxjs';
import { Refusal } from '../../../core/http/retry-with-backoff';
import { SelmoErrorHandler, SelmoValidationResponse, SelmoValidationResult } from '../foundation/selmo-error-handler';

export class SelmoTimeOffRefusal extends Refusal {
  constructor(readonly response: SelmoValidationResult) {
    super('Selmo has taken nothing', response.messages.map(({ text }) => text).join(','));
  }
}

/** Time off with which the server finds anything, be it a mere warning, wasn't taken. */
export const takenOnly =
  (errors: SelmoErrorHandler): OperatorFunction<SelmoValidationResponse, SelmoValidationResult> =>
  (answer$: Observable<SelmoValidationResponse>) =>
    answer$.pipe(
      map((answer) => {
        const response = errors.formatValidationIssues(answer);
        if (response.messages.length > 0) throw new SelmoTimeOffRefusal(response);
        return response;
      }),
    );
