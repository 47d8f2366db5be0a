/*
 * Checks that a pull to refresh on the hub ends once, and not before the profile has been
 * answered, whichever form the id in the route has. The page class works with the store and a test
 * backend, while its template is emptied and the actions and the Tavro number are stubbed.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { employeeDataForTests, gatewayProfile } from '../../core/employee-data/employee-data.fixtures';
import { myselfActions } from '../../core/employee-data/myself/myself.actions';
import { toEmployee, toProfile } from '../../core/employee-data/people/employee.normalizer';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { PersonActionsService } from './person-actions.service';
import { PersonHubPage } from './person-hub.page';
import { TavroEmployeeIdService } from './tavro-employee-id.service';

// The first three ids all lead to the user loaded below; 8 is somebody whom the store doesn't
// hold.
test.each(['myself', '7', '7|C1', '8'])('a refresh of the profile opened as %s ends', (id) => {
  const route = { snapshot: { paramMap: convertToParamMap({ id }) }, queryParamMap: of(convertToParamMap({})) };
  TestBed.configureTestingModule({
    providers: [
      ...employeeDataForTests().providers,
      provideKeysAsTexts(),
      { provide: ActivatedRoute, useValue: route },
      { provide: PersonActionsService, useValue: { getActions: () => of([]) } },
      { provide: TavroEmployeeIdService, useValue: { find: () => of(null) } },
    ],
  });
  // Without a template no child component is needed, and refresh can be called directly.
  TestBed.overrideComponent(PersonHubPage, { set: { template: '', imports: [] } });
  const profile = toProfile(gatewayProfile());
  const me = { profile, employee: toEmployee(profile, 'C1', null) };
  // Comes before the page is made, so that the user is already known when refresh looks up the
  // whole id.
  TestBed.inject(Store).dispatch(myselfActions.loadSuccess({ payload: me }));
  const complete = vi.fn();
  const page = TestBed.createComponent(PersonHubPage).componentInstance;
  page['refresh']({ target: { complete } } as unknown as RefresherEvent);
  expect(complete).not.toHaveBeenCalled();
  // So myself, 7 and 7|C1 must all ask for employee 7. expectOne would also fail on a second
  // request.
  const eeid = id === '8' ? '8' : '7';
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith(`/employees/${eeid}/profile`))
    .flush(gatewayProfile({ eeid }));
  expect(complete).toHaveBeenCalledOnce();
});
