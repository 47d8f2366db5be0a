import { provideEffects } from '@ngrx/effects';
import { of } from 'rxjs';
import { TenantDataService } from '../auth/tenant/tenant-data.service';
import { provideSlices } from '../core/app-state/feature-slices';
import { testChanges } from '../core/changes/changes.fixtures';
import { GATEWAY } from '../core/http/gateway.fixtures';
import { OverlayOpener } from '../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { HR_HELP_FEATURE } from './core/hr-help.feature';
import { HrsdChangesEffects } from './core/hrsd-changes.effects';
import { HrsdRequestFormEffects } from './core/hrsd-request-form.effects';
import { HrsdRequestListEffects } from './core/hrsd-request-list.effects';
import { hrsdDraftActions as drafts, hrsdRequestActions as requests } from './core/hrsd.actions';
import { HrsdRequestStatus } from './core/hrsd.records';
import { REQUEST_FORMS_REDUCERS } from './core/request-forms.state';
import { MOBILE_APP } from './core/request-form.records';
import { HRSD_REQUESTS_REDUCERS } from './core/requests.state';

const request = { attachment_upload_ids: [], origin: MOBILE_APP, form_id: 'F', form_data: [] } as const;
const id = 'R/1';
const people = 'embed=creator&embed=employee';
const open = `/requests?status=created&status=pending&status=opened&perPage=30&${people}`;
const closed = `/requests?status=closed&status=archived&perPage=30&${people}`;
const ownDrafts = `/request-drafts?perPage=30&sort=-updated_at&${people}`;
const detail = `/requests/R%2F1?${people}`;

testChanges(
  [
    { provide: TenantDataService, useValue: { getHrsdApiGatewayUrl: () => of(GATEWAY) } },
    { provide: OverlayOpener, useValue: { openModal: () => Promise.resolve() } },
    provideKeysAsTexts(),
    provideSlices(HR_HELP_FEATURE, { ...HRSD_REQUESTS_REDUCERS, ...REQUEST_FORMS_REDUCERS }),
    provideEffects(HrsdChangesEffects, HrsdRequestFormEffects, HrsdRequestListEffects),
  ],
  {
    'a new request': {
      begin: requests.createRequest({ payload: { request } }),
      sends: '/employee/requests',
      loadsAnew: [open],
      // in a dialog of its own
      isSilent: true,
    },
    'a draft that is sent': {
      begin: requests.createRequest({ payload: { request: { ...request, draft_id: 'D' } } }),
      sends: '/employee/requests',
      loadsAnew: [open, ownDrafts],
      isSilent: true,
    },
    'a request that is put right': {
      begin: requests.updateRequest({ payload: { request, id } }),
      sends: '/requests/R%2F1',
      loadsAnew: [detail, '/requests/R%2F1/form'],
    },
    'a request that is opened again': {
      begin: requests.editRequest({ payload: { requestId: id, editBody: { status: HrsdRequestStatus.OPENED } } }),
      sends: '/requests/R%2F1',
      reads: { [detail]: { id, status: HrsdRequestStatus.CLOSED } },
      loadsAnew: [detail, open, closed],
      isContested: true,
    },
    'a message': {
      begin: requests.addRequestComment({
        payload: { requestId: id, request: { attachment_upload_ids: [], content: 'Hello' } },
      }),
      sends: '/requests/R%2F1/comments',
      loadsAnew: ['/requests/R%2F1/comments?perPage=30'],
      goesOnTo: requests.loadRequestComments({ payload: { requestId: 'R2', perPage: 30 } }),
    },
    'a new draft': {
      begin: drafts.createDraft({ payload: { request } }),
      sends: '/employee/request-drafts',
      loadsAnew: [ownDrafts],
    },
    'a draft that is saved again': {
      begin: drafts.updateDraft({ payload: { draftId: 'D', draft: request } }),
      sends: '/request-drafts/D',
      loadsAnew: [ownDrafts],
    },
    'a draft that is deleted': {
      begin: drafts.deleteDraft({ payload: { draftId: 'D' } }),
      sends: '/request-drafts/D',
      loadsAnew: [ownDrafts],
    },
  },
);
