/** What runs before the first element is defined. */
export declare function globalScripts(): Promise<void>;
/** Defines the elements of each script, which is fetched when the first of them is drawn. */
export declare function bootstrapLazy(
  scripts: readonly (readonly [name: string, elements: readonly unknown[]])[],
  options: { readonly resourcesUrl: string },
): void;
