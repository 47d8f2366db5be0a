import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { MockStore, provideMockStore } from '@ngrx/store/testing';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { RetirementInfoModalsService } from './retirement-info-modals.service';
import { RetirementPlanEditModal } from './retirement-plan-edit';
import { ContributionType, RetirementPlan } from './retirement.model';
import { EditRetirementPlanEmployee, LoadPlanDetailsSuccess, retirementReducer } from './retirement.state';

const plan = {
  deductionCode: '401K',
  companyId: 'C1',
  employeeDescription: 'Savings',
  isActive: true,
  eePayPerContributionType: ContributionType.PERCENT,
  eePayPerContributionAmt: 0.07,
  eeGoalRule: 'Y',
  eeGoalAmt: 5000,
  eeMaxGoalAmt: 23000,
  eeUseEeRate: true,
  deductionCountryCode: 'USA',
} as RetirementPlan;

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('a percentage is edited as 7 and kept as 0.07; a goal of zero is asked about first', async () => {
  const displayWarningSettingYourGoalToZero = vi.fn().mockResolvedValue(false);
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({
        initialState: { pay: { retirement: retirementReducer(undefined, LoadPlanDetailsSuccess({ payload: plan })) } },
      }),
      { provide: AuthDataService, useClass: FakeSession },
      { provide: CompanyDataFacade, useValue: { getAllCompanies: () => of([]) } },
      { provide: RetirementInfoModalsService, useValue: { displayWarningSettingYourGoalToZero } },
    ],
  });
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  const fixture = TestBed.createComponent(RetirementPlanEditModal);
  fixture.componentRef.setInput('key', { deductionCode: '401K', companyId: 'C1' });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const [percent, goal] = page.querySelectorAll<HTMLInputElement>('input');
  expect([percent.value, goal.value]).toEqual(['7.00%', '$5,000.00']);
  const type = async (field: HTMLInputElement, value: string) => {
    field.dispatchEvent(new Event('focus'));
    field.value = value;
    field.dispatchEvent(new Event('input', { bubbles: true }));
    field.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const submit = async () => {
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
  };
  await type(percent, '5.5');
  await type(goal, '0');
  await submit();
  expect(dispatch).not.toHaveBeenCalled();
  displayWarningSettingYourGoalToZero.mockResolvedValue(true);
  await submit();
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(
    EditRetirementPlanEmployee({ retirementPlan: { ...plan, eePayPerContributionAmt: 0.055, eeGoalAmt: 0 } }),
  );

  // refused, because the plan has gone
  TestBed.inject(MockStore).setState({ pay: {} });
  await fixture.whenStable();
  expect(percent.isConnected).toBe(true);
});

test('a Canadian is reminded of the plan’s provider; a percentage that was only looked at keeps its digits', async () => {
  const displayReminderGoalContribution = vi.fn().mockResolvedValue(true);
  const canadian = { ...plan, deductionCountryCode: 'CAN', eePayPerContributionAmt: 0.06125 };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({
        initialState: {
          pay: { retirement: retirementReducer(undefined, LoadPlanDetailsSuccess({ payload: canadian })) },
        },
      }),
      { provide: AuthDataService, useClass: FakeSession },
      { provide: CompanyDataFacade, useValue: { getAllCompanies: () => of([]) } },
      { provide: RetirementInfoModalsService, useValue: { displayReminderGoalContribution } },
    ],
  });
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  const fixture = TestBed.createComponent(RetirementPlanEditModal);
  fixture.componentRef.setInput('key', { deductionCode: '401K', companyId: 'C1' });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const percent = page.querySelector('input')!;
  percent.dispatchEvent(new Event('focus'));
  percent.dispatchEvent(new Event('blur'));
  page.querySelector('form')!.dispatchEvent(new Event('submit'));
  await vi.waitFor(() =>
    expect(dispatch).toHaveBeenCalledExactlyOnceWith(EditRetirementPlanEmployee({ retirementPlan: canadian })),
  );
  expect(displayReminderGoalContribution).toHaveBeenCalledOnce();
});
