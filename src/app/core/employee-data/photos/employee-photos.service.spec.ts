import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { answerRepeatedly } from '../../http/gateway.fixtures';
import { employeeActions } from '../people/employee.actions';
import { employeeDataForTests } from '../employee-data.fixtures';
import { selectEmployee } from '../employee-data.selectors';
import { EmployeePhotosService } from './employee-photos.service';
import { toEmployee } from '../people/employee.normalizer';

describe('EmployeePhotosService', () => {
  let peers: ReturnType<typeof employeeDataForTests>;
  let photos: EmployeePhotosService;
  let server: HttpTestingController;
  const revoke = vi.fn();

  beforeEach(() => {
    vi.useFakeTimers();
    let made = 0;
    URL.createObjectURL = () => `blob:${++made}`;
    URL.revokeObjectURL = revoke.mockReset();
    peers = employeeDataForTests();
    TestBed.configureTestingModule({ providers: peers.providers });
    photos = TestBed.inject(EmployeePhotosService);
    server = TestBed.inject(HttpTestingController);
  });
  afterEach(() => void vi.useRealTimers());

  const ask = (id: string, photoId?: string | null) => {
    const seen: (string | null)[] = [];
    const subscription = photos.getEmployeePhoto(id, photoId).subscribe((url) => seen.push(url));
    return { seen, leave: () => subscription.unsubscribe() };
  };
  const sent = () => server.match(({ url }) => url.endsWith('/photo'));
  const fail = (status: number) =>
    answerRepeatedly(sent, (request) => request.flush(new Blob(), { status, statusText: 'no' }));
  const answerAll = () => sent().forEach((request) => request.flush(new Blob(['x'])));

  it('sends one request for all who ask, also when the first of them leaves', () => {
    const first = ask('7|C1', 'p1');
    const others = Array.from({ length: 9 }, () => ask('7|C1', 'p1'));
    first.leave();
    const [request, ...more] = sent();
    expect([request?.request.urlWithParams, more.length]).toEqual([expect.stringMatching(/7\/photo\?coid=C1$/), 0]);
    request?.flush(new Blob(['x']));
    expect([first.seen, ...others.map(({ seen }) => seen)]).toEqual([[], ...others.map(() => ['blob:1'])]);
    expect([ask('7|C1', 'p1').seen, sent().length]).toEqual([['blob:1'], 0]);
  });

  it('asks once more for those who have waited long for the request of another', () => {
    const all = Array.from({ length: 9 }, () => ask('7|C1', 'p1'));
    const [hanging] = sent();
    vi.advanceTimersByTime(3_000);
    const [second, ...more] = sent();
    expect(more).toEqual([]);
    second?.flush(new Blob(['x']));
    hanging?.flush(new Blob(['x']));
    expect(all.map(({ seen }) => seen)).toEqual(all.map(() => ['blob:1']));
    expect(ask('7|C1', 'p1').seen).toEqual(['blob:1']);
  });

  it('stops a request that nobody waits for any more', () => {
    ask('7|C1', 'p1').leave();
    expect(sent()[0]?.cancelled).toBe(true);
    ask('7|C1', 'p1');
    expect(sent()).toHaveLength(1);
  });

  it('remembers that there is no photo, but not that the server was down', () => {
    ask('7|C1');
    expect(fail(404)).toBe(1);
    ask('8|C1');
    expect(fail(500)).toBe(4);
    expect([ask('7|C1').seen, sent().length]).toEqual([[null], 0]);
    expect([ask('8|C1').seen, sent().length]).toEqual([[], 1]);
  });

  it('asks for no photo that does not exist or must not be shown', () => {
    expect(ask('7|C1', null).seen).toEqual([null]);
    peers.flags.on.next([]);
    expect(ask('7|C1', 'p1').seen).toEqual([null]);
    expect(sent()).toEqual([]);
  });

  it('tells the store of a burst at once, and of a photo that was taken out', () => {
    const store = TestBed.inject(Store);
    const employees = ['7', '8'].map((eeid) => toEmployee({ eeid, photoId: `p${eeid}` }, 'C1', null));
    store.dispatch(employeeActions.addEmployees({ payload: { employees } }));
    const dispatch = vi.spyOn(store, 'dispatch');
    const photoOf = (id: string) => {
      let url: string | null | undefined;
      store.select(selectEmployee(id)).subscribe((employee) => (url = employee?.photoUrl));
      return url;
    };
    ask('7|C1');
    ask('8|C1');
    answerAll();
    vi.advanceTimersByTime(1_000);
    expect([dispatch.mock.calls.length, photoOf('7|C1'), photoOf('8|C1')]).toEqual([1, 'blob:1', 'blob:2']);
    ask('7|C2', 'p7');
    answerAll();
    photos.removeEmployeePhotoFromCache('7|C1');
    expect([photoOf('7|C1'), photoOf('8|C1')]).toEqual([null, 'blob:2']);
    vi.advanceTimersByTime(5_000);
    expect(revoke.mock.calls.flat()).toEqual(['blob:1', 'blob:3']);
    ask('7|C1');
    expect(sent()).toHaveLength(1);
  });

  it('leaves nothing to the next user, neither what is here nor what is on its way', () => {
    ask('7|C1', 'p1');
    answerAll();
    const late = ask('8|C1', 'p1');
    const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
    peers.session.signedOut.next();
    dispatch.mockClear();
    vi.advanceTimersByTime(5_000);
    expect([late.seen, sent()[0]?.cancelled]).toEqual([[null], true]);
    expect(revoke.mock.calls).toEqual([['blob:1']]);
    expect(dispatch).not.toHaveBeenCalled();
    ask('7|C1', 'p1');
    expect(sent()).toHaveLength(1);
  });
});
