import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { CampaignProgressComponent } from './campaign/campaign-progress.component';
import { DonationTotalsComponent } from './donations/donation-totals.component';
import { DonationsListComponent } from './donations/donations-list.component';
import { GivingAccessService } from './giving-access.service';
import { DonationStatus } from './giving-formats';
import { PresentEditDonationForm } from './giving.actions';
import { campaignDetail, scheduledDonation } from './giving.fixtures';
import { CampaignHistoryScheduledDonationsComponent } from './history/campaign-history-scheduled-donations.component';

const canEditGiving$ = new BehaviorSubject(true);

function draw<T>(view: Type<T>) {
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideMockStore({ initialState: {} }),
      { provide: GivingAccessService, useValue: { canEditGiving: () => canEditGiving$ } },
    ],
  });
  const fixture = TestBed.createComponent(view);
  const page = fixture.nativeElement as HTMLElement;
  const show = async (inputs: Readonly<Record<string, unknown>>) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    return page.textContent.replace(/\s+/g, ' ').trim();
  };
  return { page, show };
}

test('a campaign shows how near its goal is, or only what it has', async () => {
  const { page, show } = draw(CampaignProgressComponent);
  const share = () => page.querySelector('orvo-progress-minimal')?.value;
  expect(await show({ campaign: campaignDetail({ goal: 1000 }) })).toContain('pellix.Goal: $1,000.00');
  expect(share()).toBe(0.25);
  await show({ campaign: campaignDetail({ goal: 100 }) });
  expect(share()).toBe(2.5);
  expect(await show({ campaign: campaignDetail({ goal: 0 }) })).toBe('mobile.giving.totalDonations $250.00');
  expect(share()).toBeUndefined();
});

test('the first scheduled donation can be changed by who may, as long as there is one', async () => {
  const { page, show } = draw(CampaignHistoryScheduledDonationsComponent);
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  const first = scheduledDonation();
  const scheduledDonations = [first, scheduledDonation({ donationId: 'D2' })];
  expect(await show({ scheduledDonations, year: '2027', employeeId: 'E7' })).toBe('');
  await show({ donationsHaveEnded: false });
  await show({ year: null, employeeId: null }); // as between two pages
  page.querySelector<HTMLElement>('ion-button')!.click();
  const payload = { donation: first, year: '2027', employeeId: 'E7' };
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(PresentEditDonationForm({ payload }));
  canEditGiving$.next(false);
  expect(await show({})).toContain('$40.00');
  expect(page.querySelector('ion-button')).toBeNull();
  canEditGiving$.next(true);
  expect(await show({ scheduledDonations: [], donationsHaveEnded: true })).toContain(
    'mobile.giving.donationsHaveEnded',
  );
  expect(page.querySelector('ion-button')).toBeNull();
  expect(await show({ donationsHaveEnded: false })).toBe('');
});

test('a year’s total, the label of an only year, and nothing for a year without one', async () => {
  const { show } = draw(DonationTotalsComponent);
  const totals = [
    { year: 2026, total: 80 },
    { year: 2027, total: 120.5 },
  ];
  expect(await show({ donationYearTotals: totals, selectedYear: 2027 })).toBe('$120.50');
  expect(await show({ selectedYear: 2025 })).toBe('');
  expect(await show({ donationYearTotals: [], selectedYear: 2027 })).toBe('$0.00');
  expect(await show({ donationYearTotals: [totals[1]] })).toBe('$120.50 mobile.giving.yearToDateDonations');
});

test('only a donation that is still to come says that it repeats', async () => {
  const { show } = draw(DonationsListComponent);
  const text = (status: DonationStatus, isRecurring: boolean) =>
    show({ donations: [scheduledDonation({ status, isRecurring })] });
  expect(await text(DonationStatus.PENDING, true)).toContain('$40.00 / mobile.giving.recurring');
  expect(await text(DonationStatus.SUBMITTED, true)).not.toContain('recurring');
  expect(await text(DonationStatus.PENDING, false)).not.toContain('recurring');
});
