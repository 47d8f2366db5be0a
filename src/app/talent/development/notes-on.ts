import { Signal, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { failureKind } from '../../core/errors/failure-kind';
import { NoteLinkType, NotesOfPerson } from './development.model';
import { selectNoteList } from './development.state';
import { writableNotes } from './note-rights';
import { ViewedPerson } from './person-keys';

interface NotesOn {
  /** Null until it is known whose they are. */
  readonly list: Signal<NotesOfPerson | null>;
  /** No flag tells who may read them: the server refuses. */
  readonly canView: Signal<boolean>;
  readonly canCreate: Signal<boolean>;
}

/** For a field of the page of a goal or a competency: what has been written on it. */
export function notesOn({ key }: ViewedPerson, type: NoteLinkType, parentId: string): NotesOn {
  const store = inject(Store);
  const list = computed(() => {
    const employeeId = key();
    return employeeId ? { employeeId, types: [type], parentId } : null;
  });
  const state = computed(() => store.selectSignal(selectNoteList(list()))());
  const writable = writableNotes(key);
  const canView = computed(() => failureKind(state().error) !== 'no right');
  return { list, canView, canCreate: computed(() => canView() && writable().includes(type)) };
}
