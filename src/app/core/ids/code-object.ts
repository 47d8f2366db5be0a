/** How servers take one entry of a code table. Nothing chosen is an empty code. */
export const toCodeObject = (code: string | null | undefined): { readonly code: string } => ({ code: code ?? '' });
