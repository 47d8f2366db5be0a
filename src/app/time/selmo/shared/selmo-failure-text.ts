/** What lists say when a load has failed. */
export const failureText = (error: unknown): string =>
  (error as Partial<Error> | null)?.name === 'TimeoutError'
    ? 'selmo.mob_msgserver_timeout'
    : 'mobile.error.landingErrorMessage';
