import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideStore } from '@ngrx/store';
import { NEVER } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideSlices } from '../../core/app-state/feature-slices';
import { Changes } from '../../core/changes/changes.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { AnalyticsAgentService } from '../../platform';
import { HR_HELP_FEATURE } from '../core/hr-help.feature';
import { HrsdFieldType } from '../core/request-form.records';
import { REQUEST_FORMS_REDUCERS } from '../core/request-forms.state';
import { HRSD_REQUESTS_REDUCERS } from '../core/requests.state';
import { HrsdCategoryRequestFormComponent } from './category-request-form.component';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('a question without its category leads to that, and is sent with it', async () => {
  const dispatch = vi.fn<Changes['dispatch']>(() => NEVER);
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore(),
      provideSlices(HR_HELP_FEATURE, { ...REQUEST_FORMS_REDUCERS, ...HRSD_REQUESTS_REDUCERS }),
      { provide: Changes, useValue: { dispatch } },
      { provide: AnalyticsAgentService, useValue: { track: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(HrsdCategoryRequestFormComponent);
  const field = { slug: 'category', label: 'Question', type_id: HrsdFieldType.TEXT };
  fixture.componentRef.setInput('requestFormDetail', { id: 'F', form_definition: { fields: [field] } });
  fixture.componentRef.setInput('categories', [{ id: '1', slug: 'pay', displayName: 'Pay' }]);
  fixture.componentRef.setInput('currentCategory', { id: '2', slug: 'closed', displayName: 'Closed' });
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const { category, fields } = fixture.componentInstance['form'].controls;
  fields.controls['category'].setValue('Why?');
  const submit = async () => {
    page.querySelector<HTMLElement>('[data-automation=form-submit]')!.click();
    await fixture.whenStable();
  };
  await submit();
  expect(dispatch).not.toHaveBeenCalled();
  expect(document.activeElement?.closest('pxa-select')).not.toBeNull();
  category.setValue('pay');
  await submit();
  expect(dispatch.mock.lastCall?.[0]).toMatchObject({
    payload: { request: { category_id: 'pay', form_data: [{ field_id: 'category', values: ['Why?'] }] } },
  });
});
