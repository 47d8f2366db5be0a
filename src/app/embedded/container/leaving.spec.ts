import { TestBed } from '@angular/core/testing';
import { isObservable, of, throwError } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { FakeFlags, ORIGIN, fakeFrame, fakeLogger, provideFakes } from '../embedded.fixtures';
import { LAYER_WITHOUT_URL } from '../frame/protocol';
import { QarnIframeMessagingService } from '../frame/qarn-iframe-messaging.service';
import { afterBack, canGoBack, openPages, withPage } from './page-history';
import { QarnOnUnloadGuard } from './qarn-on-unload.guard';

test.each([
  [[], false, false],
  [['a'], false, true],
  [['a'], true, false],
  [['a', 'b'], true, true],
])('with the pages %j, and the application keeping them: %s, back leads back: %s', (pages, keeps, leadsBack) => {
  expect(canGoBack(pages, keeps)).toBe(leadsBack);
});

test('a layer without an address is closed by the application that keeps the history', () => {
  const pages = ['a', LAYER_WITHOUT_URL];
  const closed = afterBack(pages, true);
  expect([closed.length, openPages(closed), withPage(closed, 'b')]).toEqual([2, ['a'], ['a', 'b']]);
  expect(afterBack(pages, false)).toEqual(['a']);
  expect(withPage(['a'], 'a')).toEqual(['a']);
  expect(withPage(pages, LAYER_WITHOUT_URL)).toHaveLength(3);
});

const flags = new FakeFlags();
const doUnload = vi.fn();
const page = { qarnWindow: fakeFrame().frame, targetOrigin: ORIGIN, shouldSkipOnUnloadGuard: () => false };
const mayLeave = (from: typeof page) => {
  const answer = TestBed.inject(QarnOnUnloadGuard).canDeactivate(from, null, { url: '/qarn/x' });
  const answered = vi.fn();
  if (isObservable(answer)) answer.subscribe(answered);
  return answered.mock.calls;
};
beforeEach(() => {
  doUnload.mockReset().mockReturnValue(of({ result: { cancel: true } }));
  flags.on.next(['QARN_ON_UNLOAD_POST_MESSAGE_SUPPORTED']);
  TestBed.configureTestingModule({
    providers: [...provideFakes(flags, fakeLogger()), { provide: QarnIframeMessagingService, useValue: { doUnload } }],
  });
});

test('the application may keep the user, but only where it can be asked', () => {
  expect(mayLeave(page)).toEqual([[false]]);
  expect(mayLeave({ ...page, shouldSkipOnUnloadGuard: () => true })).toEqual([[true]]);
  flags.on.next([]);
  expect(mayLeave(page)).toEqual([[true]]);
  expect(doUnload).toHaveBeenCalledOnce();
});

test('an application that has failed keeps nobody', () => {
  doUnload.mockReturnValue(throwError(() => new Error('no answer')));
  expect(mayLeave(page)).toEqual([[true]]);
});
