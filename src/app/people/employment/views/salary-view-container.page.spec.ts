import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { LoadEmploymentInfo } from '../../../core/employee-data/people/employee.actions';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { SalaryInfoEntry } from '../../people.state';
import { JobSalaryActionsService } from '../job-data/job-salary-actions.service';
import { EmploymentEditService } from './employment-edit.service';
import { SalaryViewContainerComponent } from './salary-view-container.component';

const rates = { hourly: 25, weekly: 1000, period: 2166.67, annual: 52_000 };
const salaryInfo = { currencyCode: 'USD', rates, historicalSalaryInfo: [] };

async function shown(entry: SalaryInfoEntry | undefined, mayView = true) {
  const people = { salaryInfo: entry ? { '8|C1': entry } : {}, jobInfo: {} };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: { people } }),
      { provide: PersonRights, useValue: { has: () => of(mayView) } },
      { provide: JobSalaryActionsService, useValue: { getEditAction: () => of(null) } },
      { provide: EmploymentEditService, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(SalaryViewContainerComponent);
  fixture.componentRef.setInput('id', '8|C1');
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

test.each<[string, SalaryInfoEntry | undefined, string]>([
  ['before it was asked for', undefined, 'pxa-list-spinner'],
  ['while it loads', { loading: true }, 'pxa-list-spinner'],
  ['where there is none', { loading: false, salaryInfo: null }, 'pxa-list-placeholder'],
  ['though a newer load has failed', { loading: false, salaryInfo, error: 500 }, 'pxa-salary-detail'],
])('pay %s', async (_, entry, element) => {
  expect((await shown(entry)).querySelector(element)).not.toBeNull();
});

test('a failure is told with another try, and nothing without the right', async () => {
  const page = await shown({ loading: false, error: { status: 500 } });
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  page.querySelector<HTMLElement>('[data-automation="list-placeholder-retry"]')!.click();
  expect(dispatch).toHaveBeenCalledWith(LoadEmploymentInfo({ payload: { id: '8|C1' } }));
  TestBed.resetTestingModule();
  expect((await shown({ loading: false, salaryInfo }, false)).textContent).toBe('');
});
