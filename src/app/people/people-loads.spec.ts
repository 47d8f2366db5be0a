import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../core/app-state';
import { FakeFlags, gatewayProfile } from '../core/employee-data/employee-data.fixtures';
import { provideEmployeeData } from '../core/employee-data/employee-data.providers';
import { selectEmployeeError, selectPxProfile } from '../core/employee-data/employee-data.selectors';
import { providePeople } from '../core/employee-data/people.providers';
import { employeeActions } from '../core/employee-data/people/employee.actions';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { keptAs, testAreaLoads } from '../core/navigation/area-loads.fixtures';
import { FormDialogs } from '../core/overlays/form-dialogs.service';
import { ModalController } from '../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { emergencyContactActions } from './contacts/emergency-contacts.actions';
import { EmergencyContactsEffects } from './contacts/emergency-contacts.effects';
import * as contacts from './contacts/emergency-contacts.state';
import { DocumentUploadEffects } from './documents/document-upload.effects';
import * as documents from './documents/document-upload.state';
import { provideEmployment } from './employment/employment.providers';
import { LoadEmployeeJobHistory } from './employment/history/job-history.actions';
import { getJobHistoryByEmployeeId } from './employment/history/job-history.state';
import * as job from './employment/job-data/employment.actions';
import * as jobData from './employment/job-data/employment.state';
import { licenseActions } from './licenses/licenses.actions';
import { LicensesEffects } from './licenses/licenses.effects';
import * as licenses from './licenses/licenses.state';
import { PEOPLE_FEATURE } from './people.state';

const employeeId = '8|C1';
const ofPerson = { payload: { employeeId } };
const [countryCode, coid] = ['USA', 'C1'];
const code = { code: 'A', description: 'One' };
const isAskedAnew = true as const;

/** What pages and forms ask for by name; that they do so once, and for whoever may see it, is told by their own specs. */
testAreaLoads(
  [
    provideKeysAsTexts(),
    provideEmployeeData(),
    providePeople(),
    provideEmployment(),
    provideState(documents.documentUploadFeature),
    provideSlices(PEOPLE_FEATURE, {
      emergencyContacts: contacts.emergencyContactsReducer,
      licenses: licenses.licensesReducer,
    }),
    provideEffects(DocumentUploadEffects, EmergencyContactsEffects, LicensesEffects),
    { provide: FeatureFlagsService, useValue: new FakeFlags() },
    { provide: FormDialogs, useValue: {} },
    { provide: ModalController, useValue: {} },
  ].flat(),
  {
    'somebody’s record': {
      isAskedAnew,
      ask: employeeActions.loadEmployee({ payload: { id: employeeId } }),
      path: '/employees/8/profile?coid=C1',
      answer: gatewayProfile({ eeid: '8' }),
      value: selectPxProfile(employeeId),
      error: selectEmployeeError(employeeId),
    },
    'somebody’s history': {
      isAskedAnew,
      ask: LoadEmployeeJobHistory({ payload: { id: employeeId } }),
      path: '/history/8?coid=C1',
      answer: [],
      value: (state) => getJobHistoryByEmployeeId({ employeeId })(state)?.jobHistory,
      error: (state) => getJobHistoryByEmployeeId({ employeeId })(state)?.error,
    },
    'reasons of a job change': {
      isAskedAnew,
      ask: job.LoadJobReasons(),
      path: '/job-change-reasons',
      answer: { reasons: [code] },
      ...keptAs(jobData.getJobReasonsState),
    },
    'job groups': {
      isAskedAnew,
      ask: job.LoadJobGroups({ payload: { countryCode } }),
      path: '/job-groups/USA',
      answer: { jobGroups: [code] },
      ...keptAs(jobData.getJobGroupsByCountryCode({ countryCode })),
    },
    jobs: {
      isAskedAnew,
      ask: job.LoadJobsByCountry({ payload: { countryCode } }),
      path: '/jobs/USA',
      answer: { jobs: [code] },
      ...keptAs(jobData.getJobsByCountryCode({ countryCode })),
    },
    'levels of the organisation': {
      isAskedAnew,
      ask: job.LoadOrgLevels(),
      path: '/org-levels',
      answer: { orgLevels: [] },
      ...keptAs(jobData.getOrgLevelsState),
    },
    'pay groups': {
      isAskedAnew,
      ask: job.LoadPayGroups({ payload: { coid } }),
      path: '/pay-groups?coid=C1',
      answer: { payGroups: [code] },
      ...keptAs(jobData.getPayGroupsByCompanyId({ coid })),
    },
    'emergency contacts': {
      isAskedAnew,
      ask: emergencyContactActions.loadEmergencyContacts({ payload: { eeid: employeeId } }),
      path: '/employees/8/contacts',
      answer: [{ contactId: '5' }],
      value: (state) => contacts.getAllEmergencyContacts({ eeid: employeeId })(state).length,
      error: (state) => contacts.getEmergencyContactList({ eeid: employeeId })(state).error,
    },
    'choices for an emergency contact': {
      isAskedAnew,
      isFixed: true,
      ask: emergencyContactActions.loadFormData(),
      path: '/emergency-contacts/form-data',
      answer: { relationship: [code], gender: [] },
      ...keptAs(contacts.getEmergencyContactFormData),
    },
    licenses: {
      isAskedAnew,
      ask: licenseActions.loadLicenses(ofPerson),
      path: '/employees/8/licenses?page=1&limit=30',
      answer: { items: [{ id: '1' }], hasMore: false },
      value: (state) => licenses.getLicenses({ employeeId })(state).length,
      error: (state) => licenses.getLicenseList({ employeeId })(state).error,
    },
    'choices for a license': {
      isAskedAnew,
      isFixed: true,
      ask: licenseActions.loadChoices(),
      path: '/codes?codeTables=LicenseType,LicenseProvider',
      answer: { LicenseType: [code], LicenseProvider: [] },
      ...keptAs(licenses.getLicenseChoices),
    },
    documents: {
      isAskedAnew,
      ask: documents.documentUploadActions.loadDocuments(ofPerson),
      path: '/employees/8/documents',
      answer: [],
      ...keptAs(documents.selectDocuments({ employeeId })),
    },
    'kinds of documents': {
      ask: documents.documentUploadActions.getDocumentCategoryIfNotLoaded(ofPerson),
      path: '/employees/8/document-categories',
      answer: [code],
      value: (state) => documents.selectDocumentCategoriesForEmployee({ employeeId })(state)?.categories,
      error: (state) => documents.selectDocumentCategoriesForEmployee({ employeeId })(state)?.error,
    },
  },
);
