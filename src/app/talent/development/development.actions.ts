import { createActionGroup, emptyProps, props } from '@ngrx/store';
import {
  Assignee,
  Competency,
  EditNotePayload,
  Goal,
  ListAnswer,
  Note,
  NoteList,
  NoteToBeCreated,
  TeamGoal,
} from './development.model';

/** "myself" or an employee number: see `PersonKeys`. */
interface OfPerson {
  readonly employeeId: string;
}
interface Failure {
  readonly error: unknown;
}
interface Page {
  readonly page?: number;
  readonly pageSize?: number;
}
interface NextPage {
  readonly nextPage: number;
}
interface OfGoal {
  readonly goalId: string;
}
interface OfCompetency extends OfPerson {
  readonly competencyId: string;
}

export const goalActions = createActionGroup({
  source: 'Employee Goals',
  events: {
    'Load Employee Goals': props<{ payload: OfPerson & Page }>(),
    'Load Employee Goals Success': props<{
      payload: OfPerson & { readonly goalsResponse: ListAnswer<Goal>; readonly page: number };
    }>(),
    'Load Employee Goals Failure': props<{ payload: OfPerson & Failure }>(),
    'Refresh Employee Goals': props<{ payload: OfPerson }>(),
    'Load More Employee Goals': props<{ payload: OfPerson & NextPage }>(),
    'Load All Employee Goals': props<{ payload: OfPerson }>(),
    'Load Employee Goal Detail': props<{ payload: OfPerson & OfGoal }>(),
    'Load Employee Goal Detail Success': props<{ payload: OfPerson & { readonly goalDetailResponse: Goal } }>(),
    'Load Employee Goal Detail Failure': props<{ payload: OfPerson & OfGoal & Failure }>(),
  },
});

export const teamGoalActions = createActionGroup({
  source: 'Team Goals',
  events: {
    'Load Team Goals': props<{ payload: Page }>(),
    'Load Team Goals Success': props<{
      payload: { readonly teamGoalsResponse: ListAnswer<TeamGoal>; readonly page: number };
    }>(),
    'Load Team Goals Failure': props<{ payload: Failure }>(),
    'Refresh Team Goals': emptyProps(),
    'Load More Team Goals': props<{ payload: NextPage }>(),
    'Load Team Goal Detail': props<{ payload: OfGoal }>(),
    'Load Team Goal Detail Success': props<{ payload: { readonly goalDetailResponse: TeamGoal } }>(),
    'Load Team Goal Detail Failure': props<{ payload: OfGoal & Failure }>(),
    'Load Team Goal Assignees': props<{ payload: OfGoal & { readonly page: number; readonly limit: number } }>(),
    'Load Team Goal Assignees Success': props<{
      payload: OfGoal & { readonly assigneesResponse: ListAnswer<Assignee>; readonly page: number };
    }>(),
    'Load Team Goal Assignees Failure': props<{ payload: OfGoal & Failure }>(),
    'Refresh Team Goal Assignees': props<{ payload: OfGoal }>(),
    'Load More Team Goal Assignees': props<{ payload: OfGoal & NextPage }>(),
  },
});

export const competencyActions = createActionGroup({
  source: 'Competencies',
  events: {
    'Load Competencies': props<{ payload: OfPerson & Page }>(),
    'Load Competencies Success': props<{
      payload: OfPerson & { readonly competenciesResponse: ListAnswer<Competency>; readonly page: number };
    }>(),
    'Load Competencies Failure': props<{ payload: OfPerson & Failure }>(),
    'Refresh Competencies': props<{ payload: OfPerson }>(),
    'Load All Competencies': props<{ payload: OfPerson }>(),
    'Load Competency Detail': props<{ payload: OfCompetency }>(),
    'Load Competency Detail Success': props<{
      payload: OfPerson & { readonly competencyDetailResponse: Competency };
    }>(),
    'Load Competency Detail Failure': props<{ payload: OfCompetency & Failure }>(),
  },
});

interface OfNote extends OfPerson {
  /** Id and type: see `noteKey`. */
  readonly noteId: string;
}

export const noteActions = createActionGroup({
  source: 'Notes',
  events: {
    'Load Notes': props<{ payload: NoteList & Page }>(),
    'Load Notes Success': props<{
      payload: { readonly list: NoteList; readonly notesResponse: ListAnswer<Note>; readonly page: number };
    }>(),
    'Load Notes Failure': props<{ payload: { readonly list: NoteList } & Failure }>(),
    'Refresh Notes': props<{ payload: NoteList }>(),
    'Load Note Detail': props<{ payload: OfNote }>(),
    'Load Note Detail Success': props<{ payload: OfNote & { readonly note: Note } }>(),
    'Load Note Detail Failure': props<{ payload: OfNote & Failure }>(),
    'Create Note': props<{
      payload: { readonly forEmployeeId: string; readonly noteToBeCreated: NoteToBeCreated };
    }>(),
    'Update Note': props<{ payload: OfPerson & { readonly editNotePayload: EditNotePayload } }>(),
    'Delete Note': props<{ payload: { readonly note: Note } }>(),
    'Load Note Parent Goal': props<{ payload: OfPerson & OfGoal }>(),
    'Load Note Parent Competency': props<{ payload: OfCompetency }>(),
  },
});
