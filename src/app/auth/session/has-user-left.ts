interface WhoIsKnown {
  readonly user: boolean;
  readonly tenant: boolean;
}

/** Signed out, or without a company. */
export const isLeaving = (before: WhoIsKnown, now: WhoIsKnown): boolean =>
  (before.user && !now.user) || (before.tenant && !now.tenant);

/** The same, from one state of the store to the next. */
export const hasUserLeft = (before: object, after: object): boolean => isLeaving(knownIn(before), knownIn(after));

function knownIn(state: object): WhoIsKnown {
  const { auth, currentTenant } = state as {
    readonly auth?: { readonly isLoggedIn: boolean };
    readonly currentTenant?: { readonly tenant: unknown };
  };
  return { user: auth?.isLoggedIn === true, tenant: (currentTenant?.tenant ?? null) !== null };
}
