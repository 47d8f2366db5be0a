import { expect, test } from 'vitest';
import { Instant } from '../../../../core/dates/time-kinds';
import { ScheduleChangeRequest, ShiftRequestApproval } from '../shift-request.records';
import { requestTurns } from './request-turns';
import { ShiftChange, toShiftRequestBody } from './shift-change';

const change = {
  shiftId: 'mine',
  teamId: 'dock',
  personaId: 'me',
  comment: '',
  coworker: { id: 'tom', preferredName: 'Tom' },
  coworkerShift: { id: 'his' },
} satisfies Omit<ShiftChange, 'requestType'>;

test('a request says which shift goes to whom, and what comes back', () => {
  const given = { scheduleDayPartId: 'mine', fromId: 'me', toId: 'tom' };
  const ofTeam = { scheduleTeamId: 'dock', comment: '', shiftSwapType: 'SELECT_EMPLOYEES' };
  expect(toShiftRequestBody({ ...change, requestType: 'FILL_IN' })).toEqual({ changes: [given], ...ofTeam });
  expect(toShiftRequestBody({ ...change, requestType: 'SWAP' })).toEqual({
    changes: [given, { scheduleDayPartId: 'his', fromId: 'tom', toId: 'me' }],
    ...ofTeam,
  });
  expect(toShiftRequestBody({ ...change, requestType: 'GIVE_TO_UNASSIGNED' })).toEqual({
    changes: [{ ...given, toId: null }],
    scheduleTeam: { id: 'dock' },
    comment: '',
  });
});

test('each request stands in one list: with whoever has to answer it, or with those that are done', () => {
  const requests: Record<string, ScheduleChangeRequest> = {};
  const approvals: ShiftRequestApproval[] = [];
  const add = (id: string, changes: Partial<ScheduleChangeRequest>, statuses = ['PENDING'] as const) => {
    requests[id] = {
      id,
      status: 'PENDING',
      stage: 'RECEIVER',
      submitter: { id: 'ann', preferredName: 'Ann' },
      scheduleTeam: { id: 'dock', name: 'Dock' },
      changes: [{ to: { id: 'me', preferredName: 'Me' } }],
      ...changes,
    } as unknown as ScheduleChangeRequest;
    for (const [at, status] of statuses.entries()) {
      const timestamp = '2024-03-18T12:00:00Z' as Instant;
      const approver = { id: 'x', preferredName: 'X' };
      approvals.push({ id: `${id}-${at}`, request: { id }, status, timestamp, approver });
    }
  };
  const me = { id: 'me', preferredName: 'Me' };
  add('asks me', {});
  add('my own', { submitter: me, changes: [] });
  add('back to me', { submitter: me, stage: 'SUBMITTER' });
  add('for the manager', { stage: 'MANAGER' });
  add('of another team', { stage: 'MANAGER', scheduleTeam: { id: 'office', name: 'Office' } });
  // the newest step is done, an older one was left open
  add('closed', { status: 'REJECTED' }, ['REJECTED', 'PENDING'] as never);

  const idsIn = (managed: readonly string[]) =>
    Object.fromEntries(
      Object.entries(requestTurns(approvals, requests, 'me', managed)).map(([list, entries]) => [
        list,
        entries.map(({ request }) => request.id),
      ]),
    );
  expect(idsIn(['dock'])).toEqual({
    waitingOnYou: ['asks me', 'back to me'],
    waitingOnManagers: ['for the manager'],
    waitingOnOthers: ['my own', 'of another team'],
    completed: ['closed'],
  });
  expect(idsIn([])).toMatchObject({
    waitingOnManagers: [],
    waitingOnOthers: ['my own', 'for the manager', 'of another team'],
  });
});
