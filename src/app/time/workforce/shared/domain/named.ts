/** Members whose value is their own name: these texts are what the server sends and receives. */
export const named = <T extends string>(...names: readonly T[]): { readonly [N in T]: N } =>
  Object.fromEntries(names.map((name) => [name, name])) as { readonly [N in T]: N };

export type MemberOf<E> = E[keyof E];
