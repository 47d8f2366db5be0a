/** Whoever has one of the flags may. */
export interface PersonRight {
  /** The user's own flags, for oneself. Without them oneself is a person like all others. */
  readonly own?: readonly string[];
  /** Flags that hang on the person. */
  readonly ofTeam: readonly string[];
}
