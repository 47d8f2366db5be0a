/*
 * Holds what writing and editing a note share: the controls with their validators, the message for
 * the text, and the components that draw the fields. A form builds its controls with noteControls,
 * puts them into its own group and hands them to NoteFieldsComponent. The fields are bound to
 * these very controls, so input lands in the form directly and no component here emits anything.
 * The character counter follows the text control through a signal.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, ValidatorFn, Validators } from '@angular/forms';
import { startWith, switchMap } from 'rxjs';
import { SwitchFieldComponent } from '../../ui-kit/forms/switch-field.component';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NoteVisibility } from './development.model';

/**
 * The validator and the counter both go by the length of the string, which counts UTF-16 units;
 * many an emoji takes two of them.
 */
export const CONTENT_MAX_LENGTH = 1500;

interface VisibilityOption {
  readonly value: NoteVisibility;
  /** The key of who then can see it. */
  readonly label: string;
}
/** Who can see what somebody writes about themselves. */
export const OWN_NOTE_OPTIONS: readonly VisibilityOption[] = [
  { value: NoteVisibility.PUBLIC, label: 'pellix.friendlyPublicVisibility' },
  { value: NoteVisibility.PRIVATE, label: 'mobile.notes.onlyMe' },
];
/** Who can see what somebody writes about another person. */
export const EMPLOYEE_NOTE_OPTIONS: readonly VisibilityOption[] = [
  { value: NoteVisibility.PUBLIC, label: 'pellix.EmployeeCanSeeThisNote' },
  { value: NoteVisibility.RESTRICTED, label: 'pellix.EmployeeCannotSeeThisNote' },
  { value: NoteVisibility.PRIVATE, label: 'mobile.notes.onlyMe' },
];

/**
 * The names are also the keys of the form group and of its raw value. The edit modal reads them
 * there and sends visibleFromReview on as includeInReview, so a new name has to be carried through
 * to it.
 */
export interface NoteControls {
  readonly noteContent: FormControl<string>;
  readonly visibility: FormControl<NoteVisibility>;
  readonly visibleFromReview: FormControl<boolean>;
}

/** What was written before there was a limit may stay as it is. */
const atMost =
  (original: string): ValidatorFn =>
  (control: AbstractControl<string>) =>
    control.value === original ? null : Validators.maxLength(CONTENT_MAX_LENGTH)(control);

/**
 * Defaults replace undefined only. Called without values, this gives an empty public note that a
 * review may show, whereas null stays null and no radio button is marked until the user picks one.
 * The starting text also goes to atMost as the original: an old text of 1600 characters is valid
 * while untouched, invalid when cut to 1590, and valid again from 1500 down. An empty text always
 * fails, because required is checked separately.
 */
export const noteControls = ({
  text = '',
  visibility = NoteVisibility.PUBLIC,
  visibleFromReview = true,
}: { text?: string; visibility?: NoteVisibility | null; visibleFromReview?: boolean | null } = {}): NoteControls => ({
  noteContent: new FormControl(text, { nonNullable: true, validators: [Validators.required, atMost(text)] }),
  visibility: new FormControl(visibility as NoteVisibility, { nonNullable: true }),
  visibleFromReview: new FormControl(visibleFromReview as boolean, { nonNullable: true }),
});

/**
 * Filed under the name of the control. "maxlength" is the error key of Validators.maxLength, which
 * atMost passes through unchanged.
 */
export const noteMessages = (say: FieldMessages): FormMessages => ({
  noteContent: say.of('mobile.notes.noteDetails', 'maxlength'),
});

/** Who can see a note. */
@Component({
  selector: 'pxa-custom-select-note',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span [id]="labelId">{{ 'pellix.whoCanSeeThis' | transloco }}</span>
    <orvo-radio-group
      fullWidth
      data-automation="who-can-see-this"
      [formControl]="control()"
      [attr.aria-labelledby]="labelId"
    >
      @for (option of options(); track option.value) {
        <orvo-radio-button [value]="option.value">{{ option.label | transloco }}</orvo-radio-button>
      }
    </orvo-radio-group>
  `,
  styles: `
    :host {
      display: grid;
    }
    span {
      font-weight: 500;
    }
  `,
})
export class CustomSelectNoteComponent {
  /**
   * Random for each instance, so that the group finds its own label even if several of these
   * fields are on the page.
   */
  protected readonly labelId = `who-can-see-${crypto.randomUUID()}`;
  readonly options = input.required<readonly VisibilityOption[]>();
  /**
   * The control itself and not its value: a choice is written straight into the form that owns it.
   */
  readonly control = input.required<FormControl<NoteVisibility>>();
}

/** What a new note and one that is edited have in common. Stands in a form with these controls. */
@Component({
  selector: 'pxa-note-fields',
  imports: [CustomSelectNoteComponent, SwitchFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form-item>
      <orvo-input-container block noBottomMargin>
        <orvo-label>{{ 'mobile.notes.noteDetails' | transloco }}</orvo-label>
        <orvo-textarea
          required
          rows="6"
          autocapitalize="sentences"
          data-automation="note-text"
          [formControl]="controls().noteContent"
          [placeholder]="'mobile.notes.promptComment' | transloco"
        />
      </orvo-input-container>
      <p class="character-counter" [class.too-long]="length() > most">{{ length() }}/{{ most }}</p>
    </pxa-form-item>
    <pxa-custom-select-note [options]="options()" [control]="controls().visibility" />
    <pxa-switch-field
      automation="note-in-review"
      [control]="controls().visibleFromReview"
      [label]="'pellix.VisibleFromReview' | transloco"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
    }
    p {
      margin: 0;
      text-align: end;
      font-variant-numeric: tabular-nums;
    }
    .too-long {
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class NoteFieldsComponent {
  readonly controls = input.required<NoteControls>();
  readonly isAboutMyself = input.required<boolean>();
  /**
   * A template reaches only members of its class, hence this copy of the constant.
   */
  protected readonly most = CONTENT_MAX_LENGTH;
  /**
   * Two options for a note about oneself and three for one about somebody else: only there can the
   * subject be shut out while others may read it.
   */
  protected readonly options = computed(() => (this.isAboutMyself() ? OWN_NOTE_OPTIONS : EMPLOYEE_NOTE_OPTIONS));
  /**
   * valueChanges says nothing about the value already there, so startWith puts it first; without
   * it, the counter of a note being edited would show 0 until the first keystroke. switchMap moves
   * on to the new text control if the input changes. The initial value fills the time before
   * toObservable first emits.
   */
  private readonly text = toSignal(
    toObservable(this.controls).pipe(
      switchMap(({ noteContent }) => noteContent.valueChanges.pipe(startWith(noteContent.value))),
    ),
    { initialValue: '' },
  );
  /**
   * Counts the text as it is, so an old text above the limit is marked as too long even while the
   * validator accepts it untouched.
   */
  protected readonly length = computed(() => this.text().length);
}
