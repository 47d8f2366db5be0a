import { TestBed } from '@angular/core/testing';
import { TranslocoTestingModule } from '@jsverse/transloco';
import { Store, provideStore } from '@ngrx/store';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { beforeAll, expect, test, vi } from 'vitest';
import { rootReducers } from '../../core/app-state';
import { PageTitleService } from '../../core/browser/page-title.service';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { employeeDataReducer } from '../../core/employee-data/employee-data.state';
import { GotoMyselfService } from '../../core/employee-data/myself/goto-myself.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { HomePage } from './home.page';
import { Quicklink } from './quicklink';
import { QuicklinksService } from './quicklinks.service';

const tiles = new BehaviorSubject<readonly Quicklink[]>([]);
const texts = {
  'mobile.home.quicklinksPage': 'Page {{page}}',
  'mobile.home.noQuickLinks': 'None.',
  'mobile.home.contactHrAdmin': 'Ask.',
};

beforeAll(() => {
  // a phone's window
  vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false }));
});

test('lays the tiles out in pages of which only the one in view is read out', async () => {
  TestBed.configureTestingModule({
    imports: [
      HomePage,
      TranslocoTestingModule.forRoot({
        langs: { en: texts },
        translocoConfig: { availableLangs: ['en'] },
        preloadLangs: true,
      }),
    ],
    providers: [
      provideStore({ ...rootReducers, employeeData: employeeDataReducer }),
      { provide: QuicklinksService, useValue: { getEnabledQuicklinks: () => tiles } },
      { provide: CompanyDataFacade, useValue: { getMyHomeCompany: () => of(null) } },
      { provide: GotoMyselfService, useValue: { isAvailable$: of(false) } },
      { provide: MyselfDataService, useValue: { homePageInit: vi.fn() } },
      { provide: PageTitleService, useValue: { setTitleByKey: vi.fn() } },
      { provide: PXEmployeeService, useValue: { getEmployeePhoto: () => NEVER } },
    ],
  });
  await TestBed.compileComponents(); // with what the page fetches later
  TestBed.inject(Store); // there before any page
  const fixture = TestBed.createComponent(HomePage);
  const root = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  expect(root.querySelector('.shortcuts')!.textContent.trim()).toBe('None. Ask.');

  const action = vi.fn();
  tiles.next(Array.from({ length: 10 }, (_, i) => ({ id: `t${i}`, translationKey: `t${i}`, defaultOn: true, action })));
  await fixture.whenStable();
  const slides = [...root.querySelectorAll('[role=group]')];
  expect(slides.map((slide) => slide.querySelectorAll('button').length)).toEqual([9, 1]);
  expect(slides.map((slide) => slide.getAttribute('aria-label'))).toEqual(['Page 1', 'Page 2']);
  expect(slides.map((slide) => slide.getAttribute('aria-hidden'))).toEqual([null, 'true']);

  root.querySelector<HTMLElement>('pxa-slide-dots button:last-child')!.click();
  await fixture.whenStable();
  expect(slides.map((slide) => slide.getAttribute('aria-hidden'))).toEqual(['true', null]);
  root.querySelector<HTMLElement>('#t9-quicklink')!.click();
  expect(action).toHaveBeenCalledOnce();
});
