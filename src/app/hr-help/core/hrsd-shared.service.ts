import { Injectable, inject } from '@angular/core';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { ShownTexts } from '../../core/text/shown-texts';

export interface HrsdFailure {
  readonly error: unknown;
}
/** As the HTTP client gives it; a proxy may have sent anything. */
interface FailedAnswer {
  readonly status?: number;
  readonly statusText?: string;
  readonly error?: { readonly title?: string } | null;
}
interface Reason {
  readonly message?: string;
  readonly error_description?: string;
  readonly error?: string;
}

/** The help desk puts its reason, as JSON once more, into the title. A proxy doesn't. */
function reasonIn(title: string | undefined): string | undefined {
  try {
    const reason = JSON.parse(title ?? '') as Reason | null;
    return reason?.message || reason?.error_description || reason?.error || undefined;
  } catch {
    return undefined;
  }
}

@Injectable({ providedIn: 'root' })
export class HrsdSharedService {
  private readonly texts = inject(ShownTexts);

  /** One line: what has failed, and why. */
  getFailureAsString(failure: HrsdFailure, contextKey: string, fallbackKey = 'hrsd.error.reasonUnknown'): string {
    const { status, statusText, error: body } = failure.error as FailedAnswer;
    const what = this.texts.translate(contextKey);
    const known = reasonIn(body?.title);
    if (!known && isUnanswered(failure.error)) return this.texts.translate('hrsd.error.unanswered', { what });
    // newer versions of HTTP send the number alone, which Angular calls unknown
    const kind = status && statusText === 'Unknown Error' ? status : (statusText ?? '');
    return `${what}: [${kind}] ${known ?? this.texts.translate(fallbackKey)}`;
  }
}
