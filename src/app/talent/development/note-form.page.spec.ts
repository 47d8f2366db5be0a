import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Action, Store, provideStore } from '@ngrx/store';
import { BehaviorSubject, NEVER, map, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { Changes } from '../../core/changes/changes.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { goalActions } from './development.actions';
import { Goal, Note } from './development.model';
import { TALENT_FEATURE, talentReducers } from './development.state';
import { EditNoteModalComponent } from './edit-note-modal.component';
import { LinkNoteComponent } from './link-note.component';
import { NoteFormComponent } from './note-form.component';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const changes = { dispatch: vi.fn((_: Action) => NEVER) };
const sent = () => (changes.dispatch.mock.lastCall?.[0] as { payload?: unknown } | undefined)?.payload;

function provide(flags: readonly string[]) {
  const on = new BehaviorSubject(flags);
  changes.dispatch.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore(),
      provideSlices(TALENT_FEATURE, talentReducers),
      { provide: Changes, useValue: changes },
      { provide: MyselfDataService, useValue: { getMyEeid: () => of('9') } },
      {
        provide: FeatureFlagsService,
        useValue: { getEnabledFlags: (some: string[]) => on.pipe(map((all) => some.filter((id) => all.includes(id)))) },
      },
    ],
  });
}

async function open(flags: readonly string[], inputs: Record<string, unknown>) {
  provide(flags);
  const fixture = TestBed.createComponent(NoteFormComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const form = fixture.componentInstance;
  return {
    form,
    fields: form['form'].controls,
    link: () =>
      (fixture.nativeElement as HTMLElement).querySelector('[data-automation=link-note] [rowLine]')?.textContent.trim(),
    load: async (...ids: number[]) => {
      const goalsResponse = { items: ids.map((id) => ({ id, title: `Goal ${id}` })) };
      const payload = { employeeId: '17', goalsResponse, page: 1 };
      TestBed.inject(Store).dispatch(goalActions.loadEmployeeGoalsSuccess({ payload }));
      await fixture.whenStable();
    },
    choose: async (link: string) => {
      form['takeLink'](link);
      await fixture.whenStable();
    },
    send: () => {
      form['form'].controls.noteContent.setValue('a < b');
      form['onSubmit']();
      return sent();
    },
  };
}

test('a new note is linked to what the user may write about, and stays with what was chosen', async () => {
  const { link, load, choose, send } = await open(['TALENT_MGR_GOALS_NOTES_CREATE'], { employeeId: '17' });
  expect([link(), send()]).toEqual(['pellix.None', undefined]);
  await load(1, 2);
  expect(link()).toBe('Goal 1');
  await choose('G|1');
  await load(3, 1, 2);
  expect(link()).toBe('Goal 1');
  await choose('G|2');
  await load(3, 2);
  expect(link()).toBe('Goal 2');
  expect(send()).toEqual({
    forEmployeeId: '17',
    noteToBeCreated: {
      type: 'G',
      parentId: '2',
      content: 'a &lt; b',
      visibility: 'PUBLIC',
      includeInReview: true,
      forEeid: '17',
    },
  });
});

const goal: Goal = { id: 5, title: 'Plan', percentComplete: 40, canUpdateProgress: true };
const notBegun: Goal = { id: 5, title: 'Plan', canUpdateProgress: true };
test.each([
  ['a goal, which stays where it has come to meanwhile', 'G', goal, null, { parentId: 5, percentComplete: null }],
  ['a goal that has come further', 'G', goal, 70, { percentComplete: 70 }],
  ['a goal that nobody has begun', 'G', notBegun, 10, { parentId: 5, percentComplete: 10 }],
  ['a competency', 'C', { id: 7, title: 'Ahead' }, null, { parentId: 7 }],
])('a note about oneself on %s', async (_, type, noteParent, progress, rest) => {
  const part = { type, ...rest };
  const flags = ['TALENT_GOALS_NOTES_CREATE', 'TALENT_COMPETENCIES_NOTES_CREATE'];
  const { form, fields, send } = await open(flags, { employeeId: 'myself', noteParent, parentType: type });
  fields.progressDisplay.setValue(progress);
  form['onProgressDisplayChanged']();
  const { forEmployeeId, noteToBeCreated } = send() as { forEmployeeId: string; noteToBeCreated: object };
  expect(forEmployeeId).toBe('myself');
  expect(noteToBeCreated).toMatchObject({ ...part, forEeid: '9' });
  expect('percentComplete' in noteToBeCreated).toBe('percentComplete' in part);
});

test.each([
  [1234, 999],
  [-5, 0],
  [42.6, 43],
  [null, 40],
])('%s typed as the progress is %i', async (typed, progress) => {
  const { form, fields } = await open([], { employeeId: '17', noteParent: goal, parentType: 'G' });
  fields.progressDisplay.setValue(typed);
  form['onProgressDisplayChanged']();
  expect([fields.progressValue.value, fields.progressDisplay.value]).toEqual([progress, progress]);
});

test('a note whose text nobody has touched keeps its markup, however long it is', async () => {
  const content = `<p>${'x'.repeat(1600)} &amp; <b>y</b></p>`;
  const note = { id: 4, type: 'O', employeeId: '17', content, visibility: 'PUBLIC', includeInReview: true } as Note;
  provide([]);
  const fixture = TestBed.createComponent(EditNoteModalComponent);
  fixture.componentRef.setInput('note', note);
  await fixture.whenStable();
  const { visibility, noteContent } = fixture.componentInstance['form']()!.controls;
  visibility.setValue('PRIVATE' as typeof visibility.value);
  fixture.componentInstance['onSave']();
  expect(sent()).toMatchObject({ editNotePayload: { content, visibility: 'PRIVATE' } });

  changes.dispatch.mockClear();
  noteContent.setValue(`${noteContent.value}!`);
  fixture.componentInstance['onSave']();
  expect(sent()).toBeUndefined();
});

test('a note that comes without its readers isn’t opened to anybody by a change of its text', async () => {
  provide([]);
  const fixture = TestBed.createComponent(EditNoteModalComponent);
  fixture.componentRef.setInput('note', { id: 4, type: 'O', employeeId: '17', content: 'x' });
  await fixture.whenStable();
  fixture.componentInstance['form']()!.controls.noteContent.setValue('y');
  fixture.componentInstance['onSave']();
  expect(JSON.parse(JSON.stringify(sent()))).toEqual({
    employeeId: '17',
    editNotePayload: { id: 4, type: 'O', content: 'y' },
  });
});

test('goals that couldn’t be loaded are missed where a note is linked, and asked for again', async () => {
  provide([]);
  const store = TestBed.inject(Store);
  const fixture = TestBed.createComponent(LinkNoteComponent);
  for (const [name, value] of Object.entries({ employeeId: '17', value: 'O', types: ['O', 'G'] }))
    fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.querySelector('pxa-list-spinner')).not.toBeNull();
  store.dispatch(goalActions.loadEmployeeGoalsFailure({ payload: { employeeId: '17', error: { status: 500 } } }));
  await fixture.whenStable();
  const dispatch = vi.spyOn(store, 'dispatch');
  page.querySelector<HTMLElement>('pxa-list-placeholder :is(button, ion-button, orvo-button)')!.click();
  expect(dispatch).toHaveBeenCalledWith(goalActions.loadAllEmployeeGoals({ payload: { employeeId: '17' } }));
});

test('what was tapped stays chosen while the lists are still coming', () => {
  provide([]);
  const fixture = TestBed.createComponent(LinkNoteComponent);
  for (const [name, value] of Object.entries({ employeeId: '17', value: 'C|1', types: ['G', 'C'] }))
    fixture.componentRef.setInput(name, value);
  fixture.componentInstance['changedSelection']({ target: { value: 'C|2' } } as unknown as Event);
  fixture.componentRef.setInput('value', 'G|1');
  expect(fixture.componentInstance['chosen']()).toBe('C|2');
});
