import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

export const CHECKINS_HUB_PAGE = 'CheckinsHubPage';
export const CHECKINS_NO_ACCESS_PAGE = 'CheckinsNoAccessPage';
export const MY_MEETINGS_WITH_PERSON_PAGE = 'MyMeetingsWithPersonPage';
export const MEETING_PERSON_SEARCH_PAGE = 'MeetingPersonSearchPage';
export const MY_ACTION_ITEMS_PAGE = 'MyActionItemsPage';
export const COMPLETED_ACTION_ITEMS_PAGE = 'CompletedActionItemsPage';
export const MY_ACTION_ITEMS_WITH_PERSON_PAGE = 'MyActionItemsWithPersonPage';

const label = { translationKey: 'mobile.perf.checkins.featureName' };
const icon = 'chatbubbles-outline';
const ofCheckIns = { featureFlags: { required: [flag.PERFORMANCE_CHECKINS] }, hub: CHECKINS_HUB_PAGE };

export const CHECK_IN_MEETING_PAGES = [
  { ...ofCheckIns, id: CHECKINS_HUB_PAGE, route: 'my-meetings', label, icon, searchable: true },
  { ...ofCheckIns, id: MEETING_PERSON_SEARCH_PAGE, route: 'my-meetings/person-search' },
  { ...ofCheckIns, id: MY_MEETINGS_WITH_PERSON_PAGE, route: 'my-meetings/person/:participantId' },
  { ...ofCheckIns, id: MY_ACTION_ITEMS_PAGE, route: 'action-items' },
  { ...ofCheckIns, id: COMPLETED_ACTION_ITEMS_PAGE, route: 'action-items/completed' },
  { ...ofCheckIns, id: MY_ACTION_ITEMS_WITH_PERSON_PAGE, route: 'action-items/with/:participantId' },
  { ...ofCheckIns, id: CHECKINS_NO_ACCESS_PAGE, route: 'my-meetings-no-access' },
] as const satisfies readonly PageMetadata[];

export const TALENT_MENU: readonly MenuEntry[] = [
  { id: 'checkins', tags: [AppKind.Pellix], label, icon, pageId: CHECKINS_HUB_PAGE },
];
