import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { NavigationService } from '../../core/navigation/navigation.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { noteActions } from './development.actions';
import { NoteLinkType, NoteVisibility } from './development.model';
import { TALENT_FEATURE, talentReducers } from './development.state';
import { NotesEffects } from './notes.effects';
import { ViewNotePage } from './view-note.page';

vi.mock('./edit-note-modal.component', () => ({ EditNoteModalComponent: class {} }));

test('a note that was just kept from its readers is so in the next form, too', async () => {
  const opened: unknown[] = [];
  const open: FormDialogs['open'] = async (load, { componentProps }) => {
    await load();
    opened.push((componentProps as () => unknown)());
    return undefined;
  };
  const params = convertToParamMap({ employeeId: '17', noteId: '4:G' });
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideSlices(TALENT_FEATURE, talentReducers),
      provideEffects(NotesEffects),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: params } } },
      { provide: FormDialogs, useValue: { open } },
      { provide: MyselfDataService, useValue: { isMyself: () => of(false), getMyEeid: () => of('9') } },
      { provide: NavigationService, useValue: {} },
    ],
  });
  const [store, server] = [TestBed.inject(Store), TestBed.inject(HttpTestingController)];
  const { PUBLIC, PRIVATE } = NoteVisibility;
  const note = { id: 4, type: NoteLinkType.Goal, employeeId: '17', content: 'Late', createdByEeid: '9' };
  const editNotePayload = { id: 4, type: note.type, content: 'Late', visibility: PRIVATE, includeInReview: false };
  const read = () => server.expectOne(({ method }) => method === 'GET');
  const settled = async () => {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
    return opened;
  };

  const page = TestBed.runInInjectionContext(() => new ViewNotePage()) as unknown as {
    readonly load: () => void;
    readonly actions: () => readonly PageAction[];
  };
  page.load();
  read().flush({ ...note, visibility: PUBLIC });
  store.dispatch(noteActions.updateNote({ payload: { employeeId: '17', editNotePayload } }));
  // the form was closed while it was still saving
  page
    .actions()
    .find(({ daKey }) => daKey === 'edit-note')
    ?.handler?.();
  expect(await settled()).toEqual([]);
  server.expectOne(({ method }) => method !== 'GET').flush({ id: 4 });
  expect(await settled()).toEqual([]);
  read().flush({ ...note, visibility: PRIVATE });
  expect(await settled()).toEqual([{ note: expect.objectContaining({ visibility: PRIVATE }) as unknown }]);
});
