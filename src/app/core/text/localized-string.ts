/** A text that is either looked up (`translationKey`) or shown as it stands (`value`). */
export interface LocalizedString {
  readonly translationKey?: string;
  readonly value?: string;
}

/** Which of the two counts where a record holds both: titles and headings take the value, placeholders the key. */
export type LocalizedOrder = 'value first' | 'key first';

export function localizedText(
  text: LocalizedString | null | undefined,
  translate: (key: string) => string,
  order: LocalizedOrder = 'value first',
): string {
  const value = text?.value ?? '';
  const translated = () => (text?.translationKey ? translate(text.translationKey) : '');
  return order === 'value first' ? value || translated() : translated() || value;
}
