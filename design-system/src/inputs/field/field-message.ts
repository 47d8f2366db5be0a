/** What a field says below itself. The frame around it draws it, unless the page has placed an error of its own. */
export interface FieldMessage {
  description?: string;
  error?: string;
  /** the code of what is wrong with a date, also where a range around the field has the words for it */
  errorDetail?: string;
}
