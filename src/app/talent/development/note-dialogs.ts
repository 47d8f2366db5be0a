import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { Competency, Goal, Note, NoteLinkType } from './development.model';

interface NewNote {
  /** "myself" or an employee number. */
  readonly employeeId: string;
  /** What it is written on; without one the user chooses. */
  readonly noteParent?: Goal | Competency;
  readonly parentType?: NoteLinkType;
  /** The key of another title. */
  readonly title?: string;
}

export const addNoteAction = (handler: () => void): PageAction => ({
  label: { translationKey: 'mobile.common.addNote' },
  isPrimary: true,
  daKey: 'add-note',
  handler,
});

export const createNote = (dialogs: FormDialogs, componentProps: NewNote): Promise<unknown> =>
  dialogs.open(async () => (await import('./note-form.component')).NoteFormComponent, {
    id: 'CreateNoteModal',
    componentProps: { ...componentProps },
  });

/** Begins with the newest note: an older one may be open to readers from whom it was taken since. */
export async function editNote(dialogs: FormDialogs, newest: () => Promise<Note | null>): Promise<void> {
  let note: Note | null;
  await dialogs.open(
    async () => {
      note = await newest();
      if (!note) throw new Error('The note is gone.');
      return (await import('./edit-note-modal.component')).EditNoteModalComponent;
    },
    { id: 'EditNoteModal', componentProps: () => ({ note }) },
  );
}
