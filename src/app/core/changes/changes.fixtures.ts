import { HttpRequest } from '@angular/common/http';
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Actions, ofType } from '@ngrx/effects';
import { Action, Store, provideState } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ShowToastMessage, ShowTranslatedToast, ToastType } from '../errors/toast.actions';
import { gatewayForTests } from '../http/gateway.fixtures';
import { navigationFeature } from '../navigation/navigation.state';
import { InboxPageItemActionComplete } from './inbox-item.actions';

/** One change of an area. */
export interface AreaChange {
  /** What was loaded or chosen before; answers to what this asks for stand in `reads`. */
  readonly before?: readonly Action[];
  /** The tap: the action that begins it, or the call. */
  readonly begin: Action | (() => unknown);
  /** The end of the address to which it is sent, or the name of the operation at a GraphQL service. */
  readonly sends: string;
  readonly answer?: object | null;
  /** A refusal that comes with a good status. */
  readonly refusal?: object;
  /** A record is due: an empty success is no answer. */
  readonly needsAnswer?: true;
  /** What it reads on its way, by the ends of the addresses. */
  readonly reads?: Readonly<Record<string, object>>;
  /** What is asked for anew once it is through, and when no answer came: ends of addresses, or names of operations. */
  readonly loadsAnew: readonly string[];
  /** It decides on something that waits in the inbox. */
  readonly isInInbox?: true;
  /** Refused, it is loaded anew as well. */
  readonly isContested?: true;
  /** The page shows by itself that it is done. */
  readonly isSilent?: true;
  /** A refusal stands on the page, with the way to try again. */
  readonly isRefusedOnPage?: true;
  /** So does everything else that goes wrong. */
  readonly failsOnPage?: true;
  /** Where the tap doesn't say whose it is: each shows another one, for whom the same tap is a change of its own. */
  readonly others?: readonly Action[];
  /** The user goes on to another one before the answer comes: its load isn't cut off. */
  readonly goesOnTo?: Action;
  /** The sentence after a lost answer, where no page shows what was saved. */
  readonly unanswered?: string;
}

const operationOf = ({ body }: HttpRequest<unknown>) => (body as { operationName?: string } | null)?.operationName;
const goesTo = (request: HttpRequest<unknown>, end: string) =>
  request.url.endsWith(end) || request.urlWithParams.endsWith(end) || operationOf(request) === end;

/** The table of an area: each thing that its users change, tried in the ways that go wrong. */
export function testChanges(
  providers: readonly (Provider | EnvironmentProviders)[],
  changes: Readonly<Record<string, AreaChange>>,
): void {
  describe.each(Object.entries(changes))('%s', (_, change) => {
    let store: Store;
    let told: string[];
    let decided: number;

    beforeEach(async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
      TestBed.configureTestingModule({
        providers: [...gatewayForTests().providers, provideState(navigationFeature), ...providers],
      });
      store = TestBed.inject<Store>(Store);
      told = [];
      decided = 0;
      const actions$ = TestBed.inject(Actions);
      actions$.pipe(ofType(ShowTranslatedToast, ShowToastMessage)).subscribe(({ payload }) => {
        const { unanswered = 'mobile.change.unanswered' } = change;
        const isUnanswered = 'translationKey' in payload && payload.translationKey === unanswered;
        told.push(isUnanswered ? 'unanswered' : payload.type === ToastType.Danger ? 'refused' : 'saved');
      });
      actions$.pipe(ofType(InboxPageItemActionComplete)).subscribe(() => decided++);
      for (const action of change.before ?? []) store.dispatch(action);
      await open();
      told.length = 0;
    });
    afterEach(() => void vi.useRealTimers());

    const isSent = ({ request }: TestRequest) => request.method !== 'GET' && goesTo(request, change.sends);
    /** Gives what is open now, after what is read on the way was answered. */
    const open = async (): Promise<TestRequest[]> => {
      const left: TestRequest[] = [];
      for (let i = 0; i < 5; i++) {
        await vi.advanceTimersByTimeAsync(20);
        for (const request of TestBed.inject(HttpTestingController).match(() => true)) {
          const read = Object.keys(change.reads ?? {}).find((end) => goesTo(request.request, end));
          if (read && !isSent(request) && !request.cancelled) request.flush(change.reads![read]);
          left.push(request);
        }
      }
      return left;
    };
    const askedByTaps = (times: number): Promise<TestRequest[]> => {
      const { begin } = change;
      for (let i = 0; i < times; i++) {
        if (typeof begin === 'function') TestBed.runInInjectionContext(begin);
        else store.dispatch(begin);
      }
      return open();
    };
    const tap = async (times: number) => (await askedByTaps(times)).filter(isSent);
    const succeed = (request: TestRequest, answer = change.answer ?? null) =>
      request.flush(operationOf(request.request) ? { data: answer } : answer);
    const refuse = (request: TestRequest) => {
      if (change.refusal) request.flush(change.refusal);
      else if (operationOf(request.request)) request.flush({ errors: [{ message: 'no' }] });
      else request.flush(null, { status: 400, statusText: 'Refused' });
    };
    const notIn = (asked: readonly TestRequest[]) =>
      change.loadsAnew.filter((end) => !asked.some(({ request }) => goesTo(request, end)));
    const loseAnswer = (request: TestRequest) => request.flush(null, { status: 504, statusText: 'Gateway Timeout' });
    const expectAllAnew = async () => {
      expect(notIn(await open()), 'not loaded anew').toEqual([]);
      expect(decided > 0, 'told to the inbox').toBe(!!change.isInInbox);
    };

    it('is sent once, however often it is tapped, and what it touched is loaded anew', async () => {
      const sent = await tap(2);
      expect(sent).toHaveLength(1);
      sent.forEach((request) => succeed(request));
      await expectAllAnew();
      expect(told).toEqual(change.isSilent ? [] : ['saved']);
    });

    const { others } = change;
    if (others)
      it('is sent for each of them, while the first answer is on its way', async () => {
        const sent = await tap(1);
        for (const other of others) {
          store.dispatch(other);
          await open();
          sent.push(...(await askedByTaps(1)).filter(({ request }) => request.method !== 'GET'));
        }
        expect(sent).toHaveLength(1 + others.length);
      });

    const { goesOnTo } = change;
    if (goesOnTo)
      it('leaves alone what was opened since', async () => {
        const sent = await tap(1);
        store.dispatch(goesOnTo);
        const opened = await open();
        sent.forEach((request) => succeed(request));
        await open();
        expect(opened.map(({ cancelled }) => cancelled)).toEqual([false]);
      });

    it('is told as refused, and can be sent again', async () => {
      (await tap(1)).forEach(refuse);
      const asked = await open();
      if (change.isContested) expect(notIn(asked), 'not loaded anew').toEqual([]);
      expect(told).toEqual(change.isRefusedOnPage || change.failsOnPage ? [] : ['refused']);
      expect(await tap(1)).toHaveLength(1);
    });

    it.each([
      ['without an answer', loseAnswer],
      ...(change.needsAnswer
        ? [['with an empty answer', (request: TestRequest) => succeed(request, null)] as const]
        : []),
    ] as const)('%s nobody is told that it failed, and the truth is loaded', async (_name, end) => {
      (await tap(1)).forEach(end);
      await expectAllAnew();
      expect(told).toEqual(change.failsOnPage ? [] : ['unanswered']);
    });
  });
}
