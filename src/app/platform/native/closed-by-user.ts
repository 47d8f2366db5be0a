/** Plug-ins tell what the user has closed from a failure only by this text. */
export const isClosedByUser = (error: unknown): boolean => error instanceof Error && /cancell?ed/i.test(error.message);
