/*
 * Runs a refresh for id 1 with a mock store and a subject as the stream of actions, so each answer
 * is pushed by hand and takes effect at once. The refresher must complete on its own answer, be it
 * success or failure, and on no other.
 */
import { TestBed } from '@angular/core/testing';
import { provideMockActions } from '@ngrx/effects/testing';
import { Action, createAction, props } from '@ngrx/store';
import { MockStore, provideMockStore } from '@ngrx/store/testing';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { RefresherEvent } from './hub.component';
import { RefreshCompletion } from './refresh-completion.service';

const load = createAction('load', props<{ payload: { id: string } }>());
const loaded = createAction('loaded', props<{ payload: { id: string } }>());
const failed = createAction('failed', props<{ payload: { id: string; error: string } }>());

it.each([
  ['succeeds', loaded({ payload: { id: '1' } }), 0],
  ['fails, which is told', failed({ payload: { id: '1', error: 'down' } }), 1],
])('ends when its own load %s, whatever else is being loaded', (_, answer, toasts) => {
  const actions$ = new Subject<Action>();
  TestBed.configureTestingModule({
    providers: [
      provideMockStore(),
      provideMockActions(actions$),
      { provide: AuthDataService, useValue: new FakeSession() },
    ],
  });
  const complete = vi.fn();
  // Must be in place before run, which dispatches the load straight away.
  const dispatch = vi.spyOn(TestBed.inject(MockStore), 'dispatch');
  TestBed.inject(RefreshCompletion).run(
    { target: { complete } } as unknown as RefresherEvent,
    load({ payload: { id: '1' } }),
    { success: [loaded], failure: [failed] },
  );
  // The type is a listed one but the id is 2, so this must neither end the refresh nor show a
  // toast.
  actions$.next(failed({ payload: { id: '2', error: 'down' } }));
  expect(complete).not.toHaveBeenCalled();
  actions$.next(answer);
  expect(complete).toHaveBeenCalledOnce();
  // One dispatch is the load itself; a failure adds the toast, which makes two.
  expect(dispatch).toHaveBeenCalledTimes(1 + toasts);
});
