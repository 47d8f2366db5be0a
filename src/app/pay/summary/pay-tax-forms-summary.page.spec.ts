/*
 * Checks which rows the tax forms card offers for a given country, set of flags and state of the
 * tax hub page. The tests all go through `rowsOf`, which builds the component on fakes, clicks the
 * first row and returns the texts and the opened pages. Texts are shown as their keys, so the
 * expectations hold keys.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { FakeFlags } from '../../core/employee-data/employee-data.fixtures';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { DeviceInformation } from '../../platform/device-details';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { PayTaxFormsSummaryComponent } from './pay-tax-forms-summary.component';

/**
 * The defaults describe someone who may view filing forms and has the tax pages; a test names only
 * what differs. It can be called once in a test, as the testing module can't be configured again
 * after a component was created.
 */
async function rowsOf(country: string | null, { flags = ['CORE_MYSELF_FILING_FORMS_VIEW'], hasTaxPages = true } = {}) {
  const fakeFlags = new FakeFlags();
  // Set before the component exists, so that its first rendering already goes by these flags.
  fakeFlags.on.next(flags);
  const opened: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore(),
      { provide: FeatureFlagsService, useValue: fakeFlags },
      { provide: CompanyDataFacade, useValue: { getHomeCompanyCountryCode: () => of(country) } },
      { provide: PagesService, useValue: { isPageEnabled: () => of(hasTaxPages) } },
      { provide: ResponsiveService, useValue: {} },
      { provide: DeviceInformation, useValue: {} },
      { provide: NavigationService, useValue: { forward: (page: string) => opened.push(page) } },
    ],
  });
  const fixture = TestBed.createComponent(PayTaxFormsSummaryComponent);
  await fixture.whenStable();
  // Matches form rows and the button below them in the order of the page, so the button comes
  // last.
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('[pxaRow], ion-button')];
  // Without a card there is nothing to click, and `opened` stays empty.
  rows[0]?.click();
  // A row is reduced to its title, leaving out the second line; the button has no such element and
  // gives its whole text.
  return { rows: rows.map((row) => (row.querySelector('.title') ?? row).textContent.trim()), opened };
}

test.each([
  ['USA', 'mobile.tax.titleW2', 'YearEndFormsPageUSA'],
  ['CAN', 'pellix.YearEndSlips', 'YearEndFormsPageCanada'],
])('%s has forms of its own', async (country, title, page) => {
  expect(await rowsOf(country)).toEqual({ rows: [title, 'pellix.ViewAll'], opened: [page] });
});

test('who may only give a withholding form finds just that', async () => {
  // The list replaces the default flag and doesn't add to it, so the filing row is gone as well.
  const { rows } = await rowsOf('USA', { flags: ['CORE_MYSELF_WITHHOLDING_FORMS_CREATE'] });
  expect(rows).toEqual(['mobile.tax.titleW4', 'pellix.ViewAll']);
});

test.each([
  ['in another country', 'DEU', true],
  ['before the company is known', null, true],
  ['without the pages of the tax forms', 'USA', false],
])('there is no card %s', async (_, country, hasTaxPages) => {
  // Each case breaks one condition only: the first two have the pages but no usable country, the
  // third has the country but no pages.
  expect((await rowsOf(country, { hasTaxPages })).rows).toEqual([]);
});
