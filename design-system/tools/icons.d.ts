/** Drawings of the icon set, by name, that have come together: none of them is asked for by itself any more. */
export declare function keepIcons(drawings: Readonly<Record<string, string>>): void;
