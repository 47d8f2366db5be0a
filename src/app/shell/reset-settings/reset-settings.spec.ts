import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it } from 'vitest';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { ResetSettingsService, toResetList } from './reset-settings.service';

const USER = { tenantId: 'T1', personId: 'P1' };

it.each([
  ['personalization:schedule:T1:P1', 'schedule'],
  ['mrdn.personalization:timekeeping:T1:P1:columns', 'timekeeping'],
  ['personalizationT1:P1', 'otherSettings'],
  ['personalization:T1:P1', undefined],
  ['personalization:schedule:T1:P10', undefined],
  ['personalization:schedule:T1:P10 personalization:schedule:T1:P1', 'schedule'],
  ['personalization:schedule:T2:P1', undefined],
])('%s is offered under %s', (key, category) => {
  expect(toResetList([key, key], USER)).toEqual(category ? [{ key: category, value: [key] }] : []);
});

function setUp(answers: unknown[]) {
  const session = new FakeSession();
  const calls: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthDataService, useValue: session },
      {
        provide: QuillonPersistService,
        useValue: { getCurrentTenant: () => of({ attributes: { meridane: { vanityUrl: 'https://time.example' } } }) },
      },
      {
        provide: QuillonDataService,
        useValue: {
          httpRequest: () => {
            calls.push('who');
            const answer = answers.shift();
            return answer ? Promise.resolve({ body: JSON.stringify(answer) }) : Promise.reject(new Error('no answer'));
          },
          deleteGlobalData: (key: string) => {
            calls.push(`delete ${key}`);
            return key === 'refused' ? Promise.reject(new Error('refused')) : Promise.resolve();
          },
          setGlobalData: (_: string, keys: string[]) => Promise.resolve(void calls.push(`keep ${keys.join()}`)),
        },
      },
    ],
  });
  return { service: TestBed.inject(ResetSettingsService), session, calls };
}

it('asks who the user is until somebody is named, and again for the next user', async () => {
  const other = { tenantId: 'T1', personId: 'P2' };
  const { service, session, calls } = setUp([{ error: 'later' }, undefined, USER, other]);
  const keys = ['personalizationT1:P1', 'personalizationT1:P2'];
  await expect(service.getResetList(keys)).rejects.toThrow();
  expect(await service.getResetList(keys)).toEqual([{ key: 'otherSettings', value: [keys[0]] }]);
  await service.getResetList(keys);
  expect(calls).toHaveLength(3);
  session.signedOut.next();
  expect(await service.getResetList(keys)).toEqual([{ key: 'otherSettings', value: [keys[1]] }]);
});

it('a setting leaves the list only when it is gone', async () => {
  const { service, calls } = setUp([]);
  await service.resetData('a', ['b']);
  await expect(service.resetData('refused', [])).rejects.toThrow();
  expect(calls).toEqual(['delete a', 'keep b', 'delete refused']);
});
