import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { Action, ScannedActionsSubject, Store, provideState, provideStore } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { TIME_FEATURE } from '../shared/time.state';
import { SelmoApiActions } from './context/selmo-context.state';
import { SelmoFormPermissionService } from './context/selmo-form-permission.service';
import { SelmoUser } from './foundation/selmo-records';
import { SelmoTimeOffRequestFormComponent } from './off/selmo-time-off-request-form.component';
import { SelmoRequestBody } from './off/selmo-time-off.model';
import { SelmoTimeOffActions as actions } from './off/selmo-time-off.state';
import { SelmoShiftSwapSelectCoworkerComponent } from './schedules/swaps/select-coworker.component';
import { selmoReducer } from './selmo.fixtures';
import { SelmoIfDirective, SelmoRight } from './shared/selmo-if.directive';
import { SelmoTimeOffTeamRequestsListComponent } from './team/selmo-team-requests';

@Component({
  selector: 'selmo-place',
  imports: [SelmoIfDirective],
  template: `<b *selmoIf="right(); else other">seen</b><ng-template #other>denied</ng-template>`,
})
class Place {
  readonly right = signal<SelmoRight>({ form: 'F', element: 'E', permission: 'isAct' });
}

test('what needs a right comes and goes with it; nobody is asked where none is needed', async () => {
  const granted = new Subject<boolean>();
  const check = vi.fn(() => granted);
  TestBed.configureTestingModule({ providers: [{ provide: SelmoFormPermissionService, useValue: { check } }] });
  const fixture = TestBed.createComponent(Place);
  const shown = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent;
  };
  expect(await shown()).toBe('');
  for (const [right, text] of [
    [true, 'seen'],
    [false, 'denied'],
    [true, 'seen'],
    [false, 'denied'],
  ] as const) {
    granted.next(right);
    expect(await shown()).toBe(text);
  }
  fixture.componentInstance.right.update((right) => ({ ...right, alwaysIf: true }));
  expect(await shown()).toBe('seen');
  expect(check).toHaveBeenCalledOnce();
});

@Component({
  selector: 'selmo-team-page',
  imports: [IonContent, SelmoTimeOffTeamRequestsListComponent],
  template: `<ion-content><selmo-time-off-team-requests-list /></ion-content>`,
})
class TeamPage {}

test('the team’s requests can be pulled to refresh', async () => {
  TestBed.configureTestingModule({
    providers: [provideKeysAsTexts(), provideStore(), provideState(TIME_FEATURE, { selmo: selmoReducer })],
  });
  const fixture = TestBed.createComponent(TeamPage);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('ion-content > ion-refresher')).not.toBeNull();
});

test('once a coworker’s shift is chosen, the second tap opens no other schedule', async () => {
  type Props = { readonly selectedCoworkerShift: (shift: object) => Promise<void> };
  const openModal = vi.fn<(load: () => Promise<{ componentProps: Props }>) => void>();
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      { provide: ModalController, useValue: { dismiss: vi.fn() } },
      { provide: OverlayOpener, useValue: { openModal } },
    ],
  });
  TestBed.overrideComponent(SelmoShiftSwapSelectCoworkerComponent, { set: { template: '', imports: [] } });
  const user = { employee: { id: '7', name: 'ANN', fullname: 'Abbott, Ann' } } as SelmoUser;
  TestBed.inject(Store).dispatch(SelmoApiActions.loadUserSuccess({ payload: { user } }));
  const fixture = TestBed.createComponent(SelmoShiftSwapSelectCoworkerComponent);
  const selectedCoworkerShift = vi.fn();
  const chosen = { start: '2024-03-05T09:00:00', end: '2024-03-05T17:00:00' };
  for (const [name, value] of Object.entries({ shift: {}, chosen, selectedCoworkerShift }))
    fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const list = fixture.componentInstance as unknown as { compareWith: (coworker: object) => void };
  list.compareWith({ empName: 'BEN' });
  const { componentProps } = await openModal.mock.calls[0][0]();
  await componentProps.selectedCoworkerShift({});
  list.compareWith({ empName: 'BEN' });
  expect([openModal, selectedCoworkerShift].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

/** What it decides, not how its fields look. */
function prepareForm({ seesBalance = true } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      { provide: ModalController, useValue: {} },
      { provide: AuthDataService, useClass: FakeSession },
      { provide: SelmoFormPermissionService, useValue: { isActOrView: () => of(seesBalance) } },
    ],
  });
  TestBed.overrideComponent(SelmoTimeOffRequestFormComponent, { set: { template: '', imports: [] } });
  return TestBed.inject(Store);
}

test('a request goes out once it is whole, with nothing that was entered for another type', async () => {
  const store = prepareForm();
  const sent: SelmoRequestBody[] = [];
  TestBed.inject(ScannedActionsSubject).subscribe((action: Action) => {
    if (action.type === actions.createSelmoTimeOffRequest.type)
      sent.push((action as ReturnType<typeof actions.createSelmoTimeOffRequest>).payload);
  });
  const type = (name: string, fullDay: boolean) => ({ name, locName: name, fullDay, payCurrent: !fullDay });
  store.dispatch(actions.loadSelmoTimeOffTypesSuccess({ payload: [type('VAC', false), type('JURY', true)] }));

  const fixture = TestBed.createComponent(SelmoTimeOffRequestFormComponent);
  fixture.componentRef.setInput('lastType', 'VAC');
  const { form, submitRequest } = fixture.componentInstance as unknown as {
    form: FormGroup;
    submitRequest: () => void;
  };
  const submit = submitRequest.bind(fixture.componentInstance);
  await fixture.whenStable();
  const choose = async (values: object) => {
    form.patchValue(values);
    await fixture.whenStable();
    // the reasons have come
    for (const typeName of ['VAC', 'JURY'])
      store.dispatch(actions.loadSelmoTimeOffReasonsSuccess({ payload: { typeName, reasons: [] } }));
    await fixture.whenStable();
  };

  await choose({ partialDay: true, payCurrent: true, comments: 'Wedding' });
  submit();
  await choose({ dateRange: { startDate: '2024-05-01', endDate: null } });
  submit();
  // neither days nor times, then no times
  expect(sent).toEqual([]);

  await choose({ type: 'JURY' });
  submit();
  expect(sent).toEqual([
    {
      type: 'REQUEST',
      days: [
        {
          date: '2024-05-01T00:00:00.000Z',
          type: { name: 'JURY', locName: 'JURY' },
          status: 'UNSUBMITTED',
          fullDay: true,
          reason: {},
          empComment: '',
          payInAdv: null,
        },
      ],
    },
  ]);
});

test('a reason must be given only where there are some, and nothing goes out before that is known', async () => {
  const store = prepareForm();
  const types = [{ name: 'SICK', locName: 'Sick leave', fullDay: true, payCurrent: false, reasonRequired: true }];
  store.dispatch(actions.loadSelmoTimeOffTypesSuccess({ payload: types }));
  const fixture = TestBed.createComponent(SelmoTimeOffRequestFormComponent);
  fixture.componentRef.setInput('lastType', 'SICK');
  const { form, mustWait } = fixture.componentInstance as unknown as { form: FormGroup; mustWait: () => boolean };
  await fixture.whenStable();
  form.patchValue({ dateRange: { startDate: '2024-05-01', endDate: '2024-05-01' } });
  const state = async (action: Action) => {
    store.dispatch(action);
    await fixture.whenStable();
    return [mustWait(), form.valid];
  };
  const typeName = 'SICK';
  const came = (...names: readonly string[]) =>
    actions.loadSelmoTimeOffReasonsSuccess({ payload: { typeName, reasons: names.map((name) => ({ name })) } });
  expect(await state(actions.loadSelmoTimeOffReasonsFail({ payload: { typeName, error: {} } }))).toEqual([true, true]);
  expect(await state(came('ILL'))).toEqual([false, false]);
  expect(await state(came())).toEqual([false, true]);
});

test.each([true, false])(
  'who may see balances (%s) is told what is left, and nobody else is asked for',
  async (may) => {
    const store = prepareForm({ seesBalance: may });
    const type = { name: 'VAC', locName: 'Vacation', fullDay: true, payCurrent: false };
    store.dispatch(actions.loadSelmoTimeOffTypesSuccess({ payload: [type] }));
    const asked: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }: Action) => asked.push(type));
    const fixture = TestBed.createComponent(SelmoTimeOffRequestFormComponent);
    fixture.componentRef.setInput('lastType', 'VAC');
    const { form } = fixture.componentInstance as unknown as { form: FormGroup };
    // once, whatever is typed meanwhile
    for (const comments of ['', 'Family', 'Family visit']) {
      form.patchValue({ comments });
      await fixture.whenStable();
      await new Promise((resolve) => setTimeout(resolve, 60));
    }
    expect(asked.filter((type) => type === actions.loadSelmoBalanceForType.type)).toHaveLength(may ? 1 : 0);
  },
);
