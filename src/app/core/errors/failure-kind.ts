import type { HttpErrorResponse } from '@angular/common/http';
import type { ProblemDetails } from '../http/problem-details';

/** Whose fault a failure is, as far as it can be told: it decides what people are told, and whether another try helps. */
export type FailureKind = 'offline' | 'failed' | 'no right' | 'not found' | 'unknown';

const OF_STATUS: Readonly<Record<number, FailureKind>> = { 0: 'offline', 403: 'no right', 404: 'not found' };

export function failureKind(error: unknown): FailureKind {
  // an answer of a server, or the details of the problem that it has sent
  const { status } = (error ?? {}) as Partial<HttpErrorResponse | ProblemDetails>;
  if (typeof status === 'number') return OF_STATUS[status] ?? 'failed';
  if (!(error instanceof Error)) return 'unknown';
  // what never came says nothing of the server
  return error.name === 'TimeoutError' ? 'offline' : 'failed';
}
