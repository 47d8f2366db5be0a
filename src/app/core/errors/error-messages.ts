/** What the server itself says of a failure: the key of a text that the app has, or a ready text. */
export interface DefaultError {
  readonly type?: string | null;
  readonly message?: string | null;
}

/** What an error banner shows: texts to look up, or ready ones. */
export interface BannerMessages {
  readonly messageTranslations?: readonly { readonly id: string; readonly parameters?: Record<string, unknown> }[];
  readonly messages?: readonly string[];
}

/** Stands in for an error that brings no text of its own. */
export const GENERIC_ERROR_KEY = 'mobile.core.error';

/** Some services copy it to the error itself; in an `HttpErrorResponse` it is part of the body. */
export function getDefaultError(error: unknown): DefaultError | null {
  const { defaultError, error: body } = (error ?? {}) as { defaultError?: DefaultError; error?: unknown };
  return defaultError ?? (body as { defaultError?: DefaultError } | null | undefined)?.defaultError ?? null;
}

export function toErrorMessages(error: unknown): BannerMessages {
  const { type, message } = getDefaultError(error) ?? {};
  if (!type && message) return { messages: [message] };
  return { messageTranslations: [{ id: type || GENERIC_ERROR_KEY }] };
}

/** The first text of a banner, as a translation key or as it stands. */
export function getErrorMessageKey(record: BannerMessages | null | undefined): string | null {
  if (!record) return null;
  return record.messageTranslations?.[0]?.id ?? record.messages?.[0] ?? GENERIC_ERROR_KEY;
}
