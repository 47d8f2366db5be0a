/*
 * Turns a failed HTTP answer into a typed problem report, or into null if it isn't one. The
 * content type is checked before the body, and the result carries a mark by which `isProblem`
 * knows it again later.
 */
import { HttpErrorResponse } from '@angular/common/http';

/** What a server says of a failure, as "application/problem+json". */
export interface ProblemDetails {
  readonly type: string;
  readonly title: string;
  readonly detail?: string;
  readonly instance?: string;
  readonly errors?: unknown;
  readonly isProblemDetail: true;
  readonly status: number;
}

const PROBLEM_JSON = 'application/problem+json';

/** Null for every failure that does not meet the form; never throws. */
export function toProblemDetails(error: unknown): ProblemDetails | null {
  if (!(error instanceof HttpErrorResponse)) return null;
  const contentType = error.headers?.get('Content-Type') ?? '';
  // Parameters are split off first, so "application/problem+json; charset=utf-8" matches as well.
  if (!contentType.split(';').some((piece) => piece.trim().toLowerCase() === PROBLEM_JSON)) return null;
  const body = error.error as Partial<ProblemDetails> | null;
  if (!body || typeof body !== 'object' || !body.type || !body.title) return null;
  const { type, title, detail, instance, errors } = body;
  // The status is that of the HTTP answer; one named in the body is ignored, as are other extra
  // fields.
  return { type, title, detail, instance, errors, isProblemDetail: true, status: error.status };
}

export const isProblem = (error: unknown): error is ProblemDetails =>
  (error as Partial<ProblemDetails> | null)?.isProblemDetail === true;
