import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { Competency, Goal, Note } from './development.model';

interface NewNote {
  /** "myself" or an employee number. */
  readonly employeeId: string;
  /** What it is written on; without one the user chooses. */
  readonly noteParent?: Goal | Competency;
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

export const editNote = (dialogs: FormDialogs, note: Note): Promise<unknown> =>
  dialogs.open(async () => (await import('./edit-note-modal.component')).EditNoteModalComponent, {
    id: 'EditNoteModal',
    componentProps: { note },
  });
