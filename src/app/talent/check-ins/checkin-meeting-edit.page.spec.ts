/*
 * Runs the editing component with its real form against mocked services and a fixed clock. open
 * builds the fixture and returns the handles with which a test writes, saves, leaves and lets time
 * pass. Saves stay under way until the test answers or fails them through the shared subject
 * answers, which makes the order of overlapping saves controllable. The mocks are shared by all
 * tests, and their calls are cleared before each.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { Observable, Subject, firstValueFrom, of, throwError } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Change } from '../../core/changes/change';
import { Refusal } from '../../core/http/retry-with-backoff';
import { LoggerService } from '../../core/logging/logger.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { CheckIn, CheckInLock, CheckInSaveResult } from './check-in.model';
import { CheckinMeetingEditFormComponent } from './checkin-meeting-edit-form.component';
import { CheckinMeetingEditComponent } from './checkin-meeting-edit.component';
import { CheckinsService } from './checkins.service';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

/**
 * The fake clock starts here, and the ends of the reservations below are counted from it.
 */
const NOW = '2024-03-18T16:00:00Z';
/**
 * Each answer reserves the meeting until 16:15, which is 900 seconds after NOW. The end is written
 * without a zone, so the tests also cover its reading as UTC.
 */
const saved = (updatedAt: string): CheckInSaveResult => ({
  id: 'M1',
  updatedAt,
  available: true,
  lockUntil: '2024-03-18T16:15:00',
});

const meeting = { id: 'M1', updatedAt: 'T0', schedule: { startAt: NOW } };
/**
 * Wraps an answer in a change whose other members do nothing, enough for the notes to be sent.
 */
const mail = (answer$: Observable<string>): Change<string> => ({
  send: () => answer$,
  lookAt: '',
  loadAnew: () => undefined,
});
/**
 * The answer to the save under way. The mocks below read the variable when they are called, so a
 * new subject reaches the next save.
 */
let answers: Subject<CheckInSaveResult>;
const checkins = {
  createCheckin: vi.fn(() => answers),
  updateCheckin: vi.fn(() => answers),
  releaseLockForCheckin: vi.fn(() => of('M1')),
  emailNotes: vi.fn(() => mail(of('mail-1'))),
  loadListsAnew: vi.fn(),
};
const alerts = { askWhich: vi.fn(), askForText: vi.fn() };
/**
 * Resolves without destroying the fixture: the component lives on after a dismissal until a test
 * leaves it.
 */
const dismiss = vi.fn().mockResolvedValue(true);
const getTop = vi.fn();

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, also a lasting answer that an earlier
  // test has given to a mock.
  vi.clearAllMocks();
  // Replaces Date along with the timers, so the delay until the end of a reservation is computed
  // from NOW.
  vi.useFakeTimers({ now: new Date(NOW) });
  answers = new Subject();
});
afterEach(() => void vi.useRealTimers());

async function open(inputs: { meeting?: CheckIn; lockMetadata?: CheckInLock } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: {} }),
      { provide: CheckinsService, useValue: checkins },
      { provide: AuthDataService, useClass: FakeSession },
      { provide: AlertsService, useValue: alerts },
      { provide: ModalController, useValue: { dismiss, getTop } },
      { provide: LoggerService, useValue: { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(CheckinMeetingEditComponent);
  const participant = { id: 'P2', name: { firstName: 'Priya' } };
  // The inputs have to be there before the first change detection, because ngOnInit reads them and
  // two are required.
  for (const [name, value] of Object.entries({ currentPersonId: 'P1', participant, ...inputs })) {
    fixture.componentRef.setInput(name, value);
  }
  // Goes round twice: the first round renders what the elapsed time has changed, the second runs
  // what this rendering has set off and renders again.
  const pass = async (milliseconds = 0) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    fixture.detectChanges();
    await vi.advanceTimersByTimeAsync(0);
    fixture.detectChanges();
  };
  // Runs ngOnInit and puts the form into the template; before that the query below would find
  // nothing.
  await pass();
  const form = fixture.debugElement.query(By.directive(CheckinMeetingEditFormComponent))
    .componentInstance as CheckinMeetingEditFormComponent;
  return {
    pass,
    write: (text: string) => {
      const { title } = form['form'].controls;
      // Setting a value from code doesn't mark a control as dirty the way typing does, so this is
      // done by hand.
      title.markAsDirty();
      title.setValue(text);
    },
    save: () => form['onManualSave'](),
    element: fixture.nativeElement as HTMLElement,
    // Destroying the fixture runs the onDestroy callback, as every way out of the dialog does.
    leave: () => fixture.destroy(),
    answer: async (result: CheckInSaveResult) => {
      // The subject is exchanged before the answer goes out, since the answer may start the next
      // save at once. That save would otherwise get a subject that is about to complete.
      const asked = answers;
      answers = new Subject();
      asked.next(result);
      asked.complete();
      await pass();
    },
    fail: async () => {
      // Exchanged first for the same reason: a save tried again must not receive the subject that
      // has already failed.
      const asked = answers;
      answers = new Subject();
      asked.error(new Refusal('The service says no'));
      await pass();
    },
  };
}

test('a new meeting is made once, however much is written before the first save has come back', async () => {
  const { pass, write, save, answer } = await open();
  // nor is an empty one made, which the other person would see
  write(' ');
  await pass(1500);
  write('Plans');
  await pass(1500);
  write('Plans for May');
  await pass(5000);
  // The later text has waited 5 seconds without a second request, since the first save hasn't
  // brought an id yet.
  expect(checkins.createCheckin).toHaveBeenCalledOnce();
  expect(checkins.createCheckin).toHaveBeenCalledWith(
    expect.objectContaining({ title: 'Plans', participants: ['P1', 'P2'] }),
  );
  await answer(saved('T1'));
  // The answer sets the waiting text free, now as an update of 'M1' that builds on 'T1'.
  expect(checkins.updateCheckin).toHaveBeenLastCalledWith(
    expect.objectContaining({ id: 'M1', title: 'Plans for May', updatedAtOrBefore: 'T1' }),
  );
  expect(checkins.loadListsAnew).not.toHaveBeenCalled();

  // the user's own save waits for the one under way, and builds on it
  write('Plans for June');
  save();
  await pass();
  // The one update is still that of 'Plans for May'; the user's save for June is held back.
  expect(checkins.updateCheckin).toHaveBeenCalledOnce();
  await answer(saved('T2'));
  expect(checkins.updateCheckin).toHaveBeenLastCalledWith(
    expect.objectContaining({ id: 'M1', title: 'Plans for June', updatedAtOrBefore: 'T2' }),
  );
  alerts.askForText.mockResolvedValue('Thank you');
  await answer(saved('T3'));
  expect(checkins.createCheckin).toHaveBeenCalledOnce();
  // The automatic saves have left the lists alone; the user's own has loaded them once.
  expect(checkins.loadListsAnew).toHaveBeenCalledOnce();
  expect(dismiss).toHaveBeenCalledWith(saved('T3'), undefined, 'CheckinMeetingEditModal');
  expect(checkins.emailNotes).toHaveBeenCalledWith('M1', 'P2', 'Thank you');
});

test('a save behind one that failed is not sent: the user decides, and what was written stays', async () => {
  const { pass, write, save, fail } = await open();
  write('Plans');
  await pass(1500);
  save();
  // The first failure is answered by going on with editing, the second by closing.
  alerts.askWhich.mockResolvedValueOnce('cancel').mockResolvedValueOnce('confirm');
  await fail();
  // One attempt to create and no dismissal: the user's save was dropped with the failed automatic
  // one instead of being sent after it.
  expect([checkins.createCheckin.mock.calls.length, dismiss.mock.calls.length]).toEqual([1, 0]);
  save();
  await fail();
  // No id ever came back, so the second attempt creates again. The dialog then closes without a
  // result.
  expect(checkins.createCheckin).toHaveBeenCalledTimes(2);
  expect(dismiss).toHaveBeenCalledWith(undefined, undefined, 'CheckinMeetingEditModal');
});

test('whoever leaves is asked about text as long as no save has taken it', async () => {
  const { pass, write, fail, answer, element } = await open();
  // Angular puts this class on the form while it has changes, so a save that took the text must
  // have reset it.
  const isAskedAbout = () => element.querySelector('form.ng-dirty') !== null;
  write(' ');
  await pass(1500);
  // A blank title in a new meeting doesn't count as text that could be lost.
  expect(isAskedAbout()).toBe(false);
  write('Plans');
  await pass(1500);
  await fail();
  expect(isAskedAbout()).toBe(true);
  write('Plans for May');
  await pass(1500);
  await answer(saved('T1'));
  expect(isAskedAbout()).toBe(false);
});

test('the dialog goes with its lock, which each save renews', async () => {
  // The first reservation ends after 60 seconds, so the answer after 50 comes just in time.
  const { pass, write, answer } = await open({ meeting, lockMetadata: { lockUntil: '2024-03-18T16:01:00' } });
  write('Plans');
  await pass(50_000);
  await answer(saved('T1'));
  // 50 and 600 seconds make 16:10:50. The first end is long past, but the renewed one at 16:15
  // isn't.
  await pass(600_000);
  expect(dismiss).not.toHaveBeenCalled();
  // Another 300 seconds lead to 16:15:50, beyond the renewed end. Nothing is unsaved, so the
  // dialog closes.
  await pass(300_000);
  expect(dismiss).toHaveBeenCalledWith(undefined, undefined, 'CheckinMeetingEditModal');
});

test('text that no save has taken outlives the lock, and can be saved as a new meeting', async () => {
  const { pass, write, fail, element } = await open({ meeting, lockMetadata: { lockUntil: '2024-03-18T16:01:00' } });
  write('Plans');
  await pass(1500);
  await fail();
  // 61.5 seconds have passed and the reservation of 60 is over, yet the failed save has left text
  // behind that keeps the dialog open.
  await pass(60_000);
  expect(dismiss).not.toHaveBeenCalled();
  element.querySelector<HTMLElement>('orvo-banner .link')!.click();
  // An undefined id shows that the text goes out as a new meeting and not as a change of 'M1'.
  expect(checkins.createCheckin).toHaveBeenCalledWith(expect.objectContaining({ title: 'Plans', id: undefined }));
});

test('whoever leaves gives the meeting free for others, also after a save that was still under way', async () => {
  const { pass, write, leave } = await open({ meeting });
  write('Plans');
  await pass(1500);
  leave();
  expect(checkins.releaseLockForCheckin).toHaveBeenCalledOnce();
  // The late answer reserves the meeting again with nobody there to edit it, which calls for the
  // second release.
  answers.next(saved('T1'));
  // 1,000,000 ms reach past the 900,000 of the new reservation, so a timer started by the late
  // answer would have fired by now.
  await vi.advanceTimersByTimeAsync(1_000_000);
  expect(checkins.releaseLockForCheckin).toHaveBeenCalledTimes(2);
  expect(dismiss).not.toHaveBeenCalled();
});

test.each([
  ['saved', () => answers.next(saved('T1'))],
  ['refused', () => answers.error(new Refusal('The service says no'))],
])('a meeting left while it was being submitted asks nothing over the next one: %s', async (_, end) => {
  // The user's own save is under way when the component goes, and each case then ends it
  // differently. Neither may close or ask anything, as another meeting could be open.
  const { save, leave } = await open({ meeting });
  save();
  leave();
  end();
  await vi.advanceTimersByTimeAsync(0);
  for (const done of [dismiss, alerts.askForText, alerts.askWhich]) expect(done).not.toHaveBeenCalled();
});

test('a word to the other person isn’t lost when the notes can’t be sent, and waits for the next meeting to close', async () => {
  const { save, answer, pass } = await open();
  const next = new Subject<void>();
  // Stands for another dialog that is open when the mail fails; it counts as closed once next
  // emits.
  getTop.mockResolvedValueOnce({ onDidDismiss: () => firstValueFrom(next) });
  alerts.askForText.mockResolvedValueOnce('Thank you').mockResolvedValueOnce('Thank you, Priya');
  checkins.emailNotes.mockReturnValueOnce(mail(throwError(() => new Refusal('No mail today'))));
  save();
  await answer(saved('T1'));
  // The mail has already failed, but the second question is held back while the other dialog is
  // open.
  expect(alerts.askForText).toHaveBeenCalledOnce();
  next.next();
  await pass();
  // The fourth argument is the note typed before, offered again as a start.
  expect(alerts.askForText).toHaveBeenLastCalledWith(
    expect.anything(),
    expect.anything(),
    expect.anything(),
    'Thank you',
  );
  expect(checkins.emailNotes).toHaveBeenLastCalledWith('M1', 'P2', 'Thank you, Priya');
});

test.each([
  ['2,999 characters go out with the notes', 2999, 1],
  ['3,000 are too many', 3000, 0],
])('%s', async (_, length, sent) => {
  const { save, answer } = await open();
  // The undefined that follows ends the asking: 3,000 characters bring the question back once, and
  // it is then declined.
  alerts.askForText.mockResolvedValueOnce('x'.repeat(length)).mockResolvedValue(undefined);
  save();
  await answer(saved('T1'));
  expect(checkins.emailNotes).toHaveBeenCalledTimes(sent);
});
