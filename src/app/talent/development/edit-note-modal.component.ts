/*
 * Turns a stored note into a form when the modal opens, and turns the form back into the payload
 * of an update action on saving. The content is converted to plain text once, and that text is
 * kept beside the form so that saving can tell an edited text from one left alone. The note input
 * has to be set before the form is built. The change object supplies the saving state that the
 * template shows, and dispatches the action.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../core/changes/form-change';
import { MYSELF } from '../../core/ids/employee-id';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { markupToText, textToMarkup } from '../../ui-kit/pipes/markup.pipes';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { noteActions } from './development.actions';
import { EditNotePayload, Note, NoteVisibility } from './development.model';
import { selectNotesAreLoading } from './development.state';
import { NoteControls, NoteFieldsComponent, noteControls, noteMessages } from './note-fields.component';

/** Changes a note: its text, who can see it, and whether a review may show it. */
@Component({
  selector: 'pxa-edit-note-modal',
  imports: [NoteFieldsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (form(); as form) {
      <pxa-form [title]="'mobile.notes.editNote' | transloco" [saving]="change.isSaving()">
        <form
          nestedForm
          data-automation="new-goal-competency-note-form"
          [formGroup]="form"
          [messages]="messages()"
          (ngSubmit)="onSave()"
        >
          <pxa-note-fields [controls]="form.controls" [isAboutMyself]="isAboutMyself()" />
        </form>
      </pxa-form>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class EditNoteModalComponent implements OnInit {
  private readonly say = inject(FieldMessages);

  readonly note = input.required<Note>();
  protected readonly isAboutMyself = computed(() => this.note().employeeId === MYSELF);
  /**
   * Null until ngOnInit has read the note; the template draws nothing before that.
   */
  protected readonly form = signal<FormGroup<{ [K in keyof NoteControls]: NoteControls[K] }> | null>(null);
  protected readonly messages = computed(() => noteMessages(this.say));
  protected readonly change = formChange({ loadingAnew: inject(Store).selectSignal(selectNotesAreLoading) });
  /** As the field shows it. */
  private text = '';

  /**
   * The form is built here and not in a field initializer, because a required input can't be read
   * before it has been set.
   */
  ngOnInit(): void {
    const { content, visibility, includeInReview } = this.note();
    this.text = markupToText(content);
    const controls = noteControls({
      text: this.text,
      // what the server hasn't told isn't decided here, but by the user or not at all
      visibility: visibility ? (visibility as NoteVisibility) : null,
      visibleFromReview: includeInReview ?? null,
    });
    this.form.set(new FormGroup({ ...controls }));
  }

  protected onSave(): void {
    const form = this.form();
    // Covers a form that is still null as well as an invalid one: neither dispatches anything.
    if (!form?.valid) return;
    const { employeeId } = this.note();
    const editNotePayload = this.setupPayload(this.note(), form.getRawValue());
    this.change.dispatch(noteActions.updateNote({ payload: { employeeId, editNotePayload } }));
  }

  /** A text that nobody has touched keeps its formatting and its links. */
  private setupPayload(
    { id, type, content }: Note,
    typed: { noteContent: string; visibility: NoteVisibility | null; visibleFromReview: boolean | null },
  ): EditNotePayload {
    // Compared with the text that the field began with, not with the stored content. Typing a word
    // and deleting it again therefore counts as untouched, and the content goes back as it came.
    const isTouched = typed.noteContent !== this.text;
    return {
      ...{ id, type, visibility: typed.visibility ?? undefined, includeInReview: typed.visibleFromReview ?? undefined },
      content: isTouched ? textToMarkup(typed.noteContent) : content,
    };
  }
}
