import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';

/** Chosen in place of a suggestion by whoever writes a spelling of their own. */
export const CUSTOM_SELECTION = 'CUSTOMPRONUNCIATION#';

export const namePronunciationConstants = {
  beginAndEndWithLettersRegEx: /^(?:[A-Za-z](?:.*[A-Za-z])?)?$/,
  // the range also has the signs between "Z" and "a": spellings that are stored may hold an underscore
  lettersHyphensSpacesRegEx: /^[A-z -]*$/,
  noDoubleSpaceOrHyphenRegEx: /^(?![^]*[ -]{2})/,
  phoneticNameMaxLength: 100,
} as const;

const { phoneticNameMaxLength, ...forms } = namePronunciationConstants;
/** What to say of a spelling that isn't of the form. An empty one is missing, not wrong. */
const rules = [
  {
    error: 'mustBeginAndEndWithLetters',
    form: forms.beginAndEndWithLettersRegEx,
    text: 'mobile.people.namePronunciation.phoneticSpelling.error.mustBeginAndEndWithLetters',
  },
  {
    error: 'invalidCharacters',
    form: forms.lettersHyphensSpacesRegEx,
    text: 'mobile.people.namePronunciation.phoneticSpelling.error.invalidCharacters',
  },
  {
    error: 'moreThanOneNonLetterSeparator',
    form: forms.noDoubleSpaceOrHyphenRegEx,
    text: 'mobile.people.namePronunciation.phoneticSpelling.error.moreThanOneNonLetterSeparator',
  },
];
/** In the order in which they are shown. */
export const SPELLING_ERRORS: readonly { readonly error: string; readonly text: string }[] = [
  ...rules,
  { error: 'required', text: 'mobile.people.namePronunciation.phoneticSpelling.error.required' },
];

const spellingRules: readonly ValidatorFn[] = [
  Validators.required,
  Validators.maxLength(phoneticNameMaxLength),
  ...rules.map(
    ({ error, form }): ValidatorFn =>
      ({ value }) =>
        form.test(String(value ?? '')) ? null : { [error]: true },
  ),
];

/** How one name is spelled: a suggestion, or the user's own spelling, which counts only while it is chosen. */
function spellingGroup() {
  const group = new FormGroup({
    chosen: new FormControl('', { nonNullable: true }),
    custom: new FormControl({ value: '', disabled: true }, { nonNullable: true, validators: [...spellingRules] }),
  });
  const { chosen, custom } = group.controls;
  chosen.valueChanges.subscribe((choice) => {
    if (choice === CUSTOM_SELECTION) custom.enable();
    else custom.disable();
  });
  return group;
}
export type SpellingGroup = ReturnType<typeof spellingGroup>;

export const pronunciationForm = () => new FormGroup({ first: spellingGroup(), last: spellingGroup() });

/** What is stored; empty while nothing is chosen. */
export const finalSpelling = ({ controls: { chosen, custom } }: SpellingGroup): string =>
  chosen.value === CUSTOM_SELECTION ? custom.value : chosen.value;
