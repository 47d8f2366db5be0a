/** A text that is either looked up (`translationKey`) or shown as it stands (`value`). Where both are given, `value` wins. */
export interface LocalizedString {
  readonly translationKey?: string;
  readonly value?: string;
}
