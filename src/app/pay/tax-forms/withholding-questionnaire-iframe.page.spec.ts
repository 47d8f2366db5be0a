/*
 * Tests the frame component against the real reducer, with the platform services replaced by
 * stubs. A shared helper mounts the component, waits until it is stable and returns its frame, its
 * store and a list of the actions dispatched from then on. The tests cover which messages are
 * heard, how a form is left when its page is silent, and what happens when loading takes too long.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Action, ScannedActionsSubject, Store, combineReducers, provideState, provideStore } from '@ngrx/store';
import { NEVER } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { DeviceInformation, Keyboard } from '../../platform';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { PAY_FEATURE } from '../pay.state';
import { WithholdingQuestionnaireIframeComponent } from './withholding-questionnaire-iframe.component';
import { QuestionnaireFormLoaded, questionnaireActions } from './withholding.actions';
import { TypeOfTax, WithholdingQuestionnaire } from './withholding.model';
import { withholdingFormsReducer } from './withholding.reducer';
import { getQuestionnaireLoadFormError } from './withholding.selectors';

async function openFrame() {
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore(),
      provideState(PAY_FEATURE, { taxForms: combineReducers({ withholdingForms: withholdingFormsReducer }) }),
      { provide: ResponsiveService, useValue: {} },
      { provide: DeviceInformation, useValue: {} },
      { provide: Keyboard, useValue: { didShow: NEVER, didHide: NEVER } },
    ],
  });
  const fixture = TestBed.createComponent(WithholdingQuestionnaireIframeComponent);
  // An iframe has a `contentWindow` only while it is attached to a document, so the element has to
  // go into the body before the frame is read.
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const frame = (fixture.nativeElement as HTMLElement).querySelector('iframe')!.contentWindow!;
  const seen: Action[] = [];
  TestBed.inject(ScannedActionsSubject).subscribe((action) => seen.push(action));
  return { fixture, frame, seen, store: TestBed.inject(Store) };
}

test('only the page in the frame is heard, and only while it is the app’s own', async () => {
  const { frame, seen, fixture } = await openFrame();
  // A `MessageEvent` made by hand can name any source and origin; with a real `postMessage` the
  // browser sets both.
  const tell = (source: Window, origin: string, data: unknown) =>
    window.dispatchEvent(new MessageEvent('message', { source, origin, data }));
  const message = { eventName: 'FormLoaded' };
  // Three messages that must be ignored: one from the wrong window, one from the right window with
  // a foreign origin, and one without data. The fourth differs from them only in being right on
  // every count.
  tell(window, window.origin, message);
  tell(frame, 'https://elsewhere.example', message);
  tell(frame, window.origin, null);
  expect(seen).toEqual([]);
  tell(frame, window.origin, message);
  expect(seen).toEqual([QuestionnaireFormLoaded()]);
  fixture.destroy();
});

test('a form can be left although its page has died', async () => {
  const { fixture, store } = await openFrame();
  const left = vi.fn();
  fixture.componentInstance.cancelCompleted.subscribe(left);
  // Without this the cancel would complete at once, and the wait for the page would never be
  // tested.
  store.dispatch(QuestionnaireFormLoaded());
  store.dispatch(questionnaireActions.cancel());
  await fixture.whenStable();
  expect(left).not.toHaveBeenCalled();
  // Real time passes here: the component gives up on the page after 1,500 ms, and 3,000 ms leave
  // room for that.
  await vi.waitFor(() => expect(left).toHaveBeenCalledOnce(), { timeout: 3_000 });
  fixture.destroy();
});

test('a form engine that never reports ready ends the waiting, not the form; another try is a new frame', async () => {
  const { fixture, store } = await openFrame();
  const failure = store.selectSignal(getQuestionnaireLoadFormError);
  // A fetch that never settles leaves the component's own timer as the only thing that can end the
  // waiting.
  vi.stubGlobal('fetch', () => new Promise(() => undefined));
  // The timers have to be replaced before the questionnaire arrives, because rendering it starts
  // the 60 second timer.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  store.dispatch(questionnaireActions.load({ payload: { typeOfTax: TypeOfTax.FederalUSA } }));
  store.dispatch(questionnaireActions.loadSuccess({ payload: {} as WithholdingQuestionnaire }));
  fixture.detectChanges();
  // 59,000 ms is one second short of the limit; the next 1,000 ms reach exactly 60,000 and set the
  // error.
  vi.advanceTimersByTime(59_000);
  expect(failure()).toBeNull();
  vi.advanceTimersByTime(1_000);
  expect(failure()).toBeInstanceOf(Error);
  // A form that reports ready after the time was up still counts: its message takes the error away
  // again.
  store.dispatch(QuestionnaireFormLoaded());
  expect(failure()).toBeNull();

  const frame = () => (fixture.nativeElement as HTMLElement).querySelector('iframe');
  const first = frame();
  store.dispatch(questionnaireActions.load({ payload: { typeOfTax: TypeOfTax.FederalUSA } }));
  // This `{}` is another object than the first, and the frame is tracked by identity, so equal
  // content still gives a new frame.
  store.dispatch(questionnaireActions.loadSuccess({ payload: {} as WithholdingQuestionnaire }));
  fixture.detectChanges();
  expect(frame()).not.toBe(first);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  fixture.destroy();
});
