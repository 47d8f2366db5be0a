import { performanceId } from '../stand-in/talent/performance-people';

/** How a page is opened to look at it. */
export interface PageExample {
  /** What fills the ":name" segments of its address. */
  readonly params?: Readonly<Record<string, string>>;
  /** The page asks something first: the button that answers it. */
  readonly answer?: string;
  /** What stands behind its address. */
  readonly query?: string;
  /** The item of the inbox that it shows. */
  readonly inboxItem?: string;
  /** Who may see it; Maya when missing. */
  readonly user?: string;
  /** Where the page leads by itself in this case. */
  readonly leadsTo?: string;
  /** The page offers no way back of its own. */
  readonly isRoot?: true;
  /** Of the document, where it doesn't end in the product's name. */
  readonly title?: RegExp;
  /** Stands there once its data have come, in every language. */
  readonly shows: string | RegExp;
}

/** A week of the past, with entries of every kind. */
const SELMO_WEEK = { user: 'daniel.okafor', query: 'empName=DOKAFOR&startDate=2024-03-11&endDate=2024-03-17' };

const POSITION = {
  structureId: 'S101',
  structureNodeId: 'S101-N9',
  positionId: 'P10043',
  parentStructureNodeId: 'S101-N5',
};

/**
 * One example for each page of each area, by page id: `pages.journey.ts` opens them all. A page without one fails there.
 * Keep the areas in the order of the menu.
 */
export const PAGE_EXAMPLES: Readonly<Record<string, PageExample>> = {
  HomePage: { shows: /Maya/ },

  InboxPage: { shows: 'Grace Kim' },
  InboxDetailsPage: { inboxItem: 'change-1-100326', shows: '418 Harbor View Drive' },
  UnifiedInboxDetailsPage: { inboxItem: 'purchase-4711', shows: /^(Safety shoes|Chaussures de sécurité)/ },
  CommunityBroadcastInboxDetailsPage: { inboxItem: 'broadcast-canteen', shows: /15:30/ },
  PendingWorkflowRequestsPage: {
    query: 'employeeId=100245%7CC1&jobCode=Contacts',
    shows: /Nothing is waiting for approval|Rien n’attend d’approbation/,
  },

  PayHubPage: { shows: /2.429[.,]65/ },
  PayStatementsPage: { shows: /2.429[.,]65/ },
  PayStatementDetailsPage: { params: { coid: 'C1', id: 'P20240315' }, shows: /3.600[.,]00/ },
  ModelMyPayDetailPage: { shows: /2.429[.,]65/ },
  ThirdPartyPayHubPage: { params: { coId: 'C1' }, shows: '2023' },
  ThirdPartyPayDetailsPage: { params: { coId: 'C1', payId: 'T1001' }, shows: 'Northlake Foods Inc.' },
  DirectDepositListPage: { shows: 'Rainy day' },
  DirectDepositDetailPage: { params: { companyId: 'C1', sequence: '1' }, shows: 'Rainy day' },
  RetirementHubPage: { shows: /1.620[.,]00/ },
  RetirementDetailPage: { params: { companyId: 'C1', deductionCode: '401K' }, shows: '401(k) savings plan' },
  TaxHubPage: { shows: 'W-2 2023' },
  YearEndFormsPageUSA: { shows: 'W-2 2020' },
  YearEndFormsPageCanada: { user: 'chloe.tremblay', shows: 'T4 2023' },
  WithholdingFormsPage: { shows: 'Form W-4 (2023)' },
  WithholdingFormsPageUSA: { query: 'taxType=state', shows: 'Form IL-W-4 (2015)' },
  WithholdingFormsPageCanada: { user: 'chloe.tremblay', shows: 'Form TD1 (2024)' },
  WithholdingFormsDetailsPage: { params: { formId: 'W4-2023-01-09' }, shows: 'Form W-4 (2023)' },
  BenefitsPage: { shows: 'Bright Dental' },
  BenefitDetailsPage: { params: { companyId: 'C1', id: 'DEN' }, shows: /80[.,]00/ },

  TimeClockPage: { user: 'priya.nair', shows: /Recent activity|Activité récente/ },
  TimeClockRecentActivityPage: { user: 'priya.nair', shows: /Clocked|Arrivée/ },
  TimeClockPunchDetailPage: { user: 'priya.nair', params: { id: 'P1' }, shows: /Clocked|Arrivée/ },
  SelmoRequestsDetailUserPage: { user: 'daniel.okafor', params: { id: '504' }, shows: /^(Pending|En attente)$/ },
  SelmoRequestsDetailManagerPage: { user: 'daniel.okafor', params: { id: '700' }, shows: 'Abbott, Amina' },
  SelmoShiftSwapReviewPage: { user: 'daniel.okafor', params: { id: '801' }, shows: /^(Pending|En attente)$/ },
  SelmoMyStaffPage: { user: 'daniel.okafor', shows: 'Abbott, Clara' },

  EmployeeSchedulePage: {
    user: 'tomas.rivera',
    answer: 'Northlake Foods Inc.',
    shows: /My scheduled hours|Mes heures prévues/,
  },
  EmployeeTimesheetsPage: { user: 'priya.nair', shows: /Regular hours|Heures normales/ },
  TavroTimesheetDayPage: {
    user: 'priya.nair',
    query: 'currentDate=2024-03-15',
    shows: 'REG, Planning',
  },
  WfmTimesheetDayPage: {
    user: 'tomas.rivera',
    answer: 'Northlake Foods Inc.',
    query: 'currentDate=2024-03-14',
    shows: '7h 26m',
  },
  TeamTimesheetsPage: { user: 'leila.haddad', shows: 'Amrani, Youssef' },
  TeamSchedulePage: { answer: 'Northlake Foods Inc.', shows: 'Tom Rivera' },
  WfmScheduleDayPage: {
    answer: 'Northlake Foods Inc.',
    params: { dayId: 'sched-st-11-2024-03-18-1' },
    shows: 'Tom Rivera',
  },
  SelmoTimesheetDayPage: { ...SELMO_WEEK, params: { day: '19796' }, shows: 'Stayed for the delivery' },
  SelmoClockDetailPage: {
    ...SELMO_WEEK,
    params: { day: '19796', index: '0' },
    shows: /^(Clock on|Pointer l’arrivée)$/,
  },
  SelmoWorkDetailPage: { ...SELMO_WEEK, params: { day: '19795', id: '197952' }, shows: '$2.50' },
  SelmoElapsedTimeDetailPage: { ...SELMO_WEEK, params: { day: '19794', index: '0' }, shows: /^(Training|Formation)$/ },

  WfmAvailabilityPage: { user: 'tomas.rivera', answer: 'Northlake Foods Inc.', shows: 'Usual week' },

  TimeOffPage: { user: 'priya.nair', shows: /Request time off|Demander un congé/ },
  BalancesPage: { user: 'priya.nair', shows: /Sick leave|Congé de maladie/ },
  RequestsListPage: { user: 'priya.nair', shows: /Pending|En attente/ },
  RequestsDetailPage: { user: 'priya.nair', shows: /^(Choose a request|Choisissez une demande)/ },
  TeamTimeOffPage: { user: 'leila.haddad', shows: /New|Nouvelles/ },
  TeamTimeOffRequestsListPage: { user: 'leila.haddad', params: { type: 'new' }, shows: /Pending|En attente/ },
  TeamTimeOffDetailPage: { user: 'leila.haddad', params: { id: 'R100' }, shows: /Balance after|Solde après/i },
  TavroEmployeeTimeOffPage: { user: 'leila.haddad', query: 'employeeId=100501%7CC1', shows: /Vacation|Vacances/ },
  BalanceTransactionsPage: {
    user: 'tomas.rivera',
    answer: 'Northlake Foods Inc.',
    shows: /Wellness credit|Crédit de mieux-être/,
  },
  EmployeeTeamTimeOffPage: { user: 'tomas.rivera', answer: 'Northlake Foods Inc.', shows: 'Grace Kim' },
  CoreTimeOffAccrualsPage: { user: 'ruth.castellanos', shows: '2024' },
  TavroTimeOffPage: { user: 'priya.nair', params: { id: 'R35' }, shows: /Pending|En attente/ },

  QarnAppContainerPage: { params: { featureName: 'MYTIMECARD' }, shows: 'Workforce timecard' },

  TeamPage: { shows: /Team time off|Congés de l’équipe/ },
  TeamMembersPage: { shows: 'Priya Nair' },
  DirectoryPage: { shows: 'Priya Nair' },
  OrgChartPage: { shows: 'Daniel Okafor' },
  WorkforceContinuityFormPage: { user: 'tomas.rivera', shows: 'I’m safe' },
  // it thanks for answers that were just given
  WorkforceContinuityThanksPage: { user: 'tomas.rivera', shows: /^(Something went wrong|Une erreur s’est produite)/ },
  PersonHubPage: { params: { id: '100311' }, shows: /555-0311/ },
  PhotoDetailsPage: { params: { id: '100311' }, shows: 'Priya Nair' },
  LicensesListPage: { params: { id: '100318' }, shows: 'Forklift operator' },
  EmergencyContactsPage: { params: { eeid: '100245' }, shows: 'Erik Lindqvist' },
  EmergencyContactDetailsPage: { params: { eeid: '100245', contactId: 'EC1' }, shows: /555-0188/ },
  PersonalPage: { params: { id: '100311' }, shows: /555-0311/ },
  TerminationInfoPage: { user: 'leila.haddad', params: { id: '100506' }, shows: 'Resignation' },
  AlternatePhoneNumbersPage: { params: { eeid: '100245' }, shows: /555-0190/ },

  EmploymentPage: { params: { id: '100311' }, shows: /64.800[.,]00/ },
  JobHistoryPage: { params: { id: '100311', recordId: '100311-5' }, shows: /Priya.*5/ },
  JobHistoryDetailPage: { params: { id: '100311', recordId: '100311-5' }, shows: /64.800[.,]00/ },
  EmploymentHistoryPage: { shows: 'New hire', params: { id: '100245' } },

  CareerDevelopmentHubPage: { params: { employeeId: '100311%7CC1' }, shows: /Priya — 1/ },
  EmployeeGoalListPage: { params: { employeeId: 'myself' }, shows: 'Visit two suppliers' },
  EmployeeGoalDetailPage: { params: { employeeId: '100311%7CC1', goalId: '1003111' }, shows: /near miss/ },
  CompetenciesListPage: { params: { employeeId: 'myself' }, shows: 'Teaches others' },
  CompetencyDetailPage: { params: { employeeId: '100311', competencyId: '71' }, shows: /cardboard/ },
  NotesListPage: { params: { employeeId: '100311' }, shows: /Measured all changeovers/ },
  ViewNotePage: { params: { employeeId: '100311', noteId: '10031100:G' }, shows: 'Plan the week by Thursday noon' },
  TeamGoalListPage: { user: 'leila.haddad', shows: 'A year without accidents' },
  TeamGoalDetailPage: { user: 'leila.haddad', params: { goalId: '902' }, shows: 'Tunde Adeyemi' },
  CheckinsHubPage: { shows: 'Daniel Okafor' },
  CheckinsNoAccessPage: { user: 'chloe.tremblay', shows: /Ask your HR team|parlez-en aux RH/ },
  MyMeetingsWithPersonPage: {
    params: { participantId: performanceId('100311') },
    shows: 'Forecast for the spring promotion',
  },
  MeetingPersonSearchPage: { query: 'q=rivera', shows: 'Tom Rivera' },
  MyActionItemsPage: { shows: /glass jars/ },
  CompletedActionItemsPage: { shows: /supplier list/ },
  MyActionItemsWithPersonPage: { params: { participantId: performanceId('100311') }, shows: /Draft the forecast/ },
  FeedbackHubPage: { shows: /Leading a team|Diriger une équipe/ },
  FeedbackAttentionPage: { shows: 'Leila Haddad' },
  FeedbackNoAccessPage: { user: 'ruth.castellanos', shows: /Ask your HR team|parlez-en aux RH/ },
  TopicFeedbackDetailsListPage: {
    params: { topicId: 'T-GENERAL', topicName: 'General' },
    shows: /2 of 5 answered|2 sur 5 ont répondu/,
  },
  FeedbackContextFormPage: { params: { topicId: 'T-SKILL' }, shows: /Forecasting/ },
  FeedbackResponseDetailsPage: { params: { feedbackId: 'F4' }, shows: /4.3 \/ 5.0/ },

  NewsInformationHubPage: { shows: 'Benefits and wellbeing' },
  NewsInformationCategoryPage: { params: { categoryId: '14' }, shows: 'What to do when the siren sounds' },
  TeamNewsListPage: { shows: 'Work anniversary' },
  TeamNewsDetailsPage: { params: { teamNewsId: '1003110' }, shows: 'Congratulate in person' },
  CreateTeamNewsTaskPage: {
    query: 'teamNewsId=1003110&suggestedTaskId=1&eeid=100311&employeeName=Priya%20Nair',
    shows: 'Congratulate in person',
  },
  EmployeeNewsListPage: { params: { employeeId: '100311' }, shows: 'Work anniversary' },

  HrsdKnowledgeBasePage: { shows: /Pay and taxes|Paie et impôts/ },
  HrsdKnowledgeBaseCategoryPage: {
    params: { categoryId: 'cat-pay' },
    shows: /^(When do I get my pay\?|Quand ma paie est-elle versée \?)$/,
  },
  HrsdKnowledgeBaseArticlePage: { params: { articleId: 'art-pay-days' }, shows: /15th|le 15/ },
  HrsdKnowledgeBaseRequestsPage: { shows: 'Letter for my landlord' },
  HrsdKnowledgeBaseRequestDetailPage: {
    params: { requestId: 'req-1001' },
    query: 'status=open',
    title: /^(Request details|Détails de la demande)$/,
    shows: /taller than/,
  },

  GivingPage: { shows: 'Harvest Table food pantry' },
  CampaignsPage: { shows: 'Harvest Table food pantry' },
  CampaignHistoryDetailPage: { params: { year: '2023', campaignId: 'WATER' }, shows: /^(Processed|Traités)$/ },

  MappedJobsPage: { user: 'ruth.castellanos', shows: 'Machine Operator' },
  MapJobPage: {
    user: 'ruth.castellanos',
    params: { jobId: 'J05', candidateJobTypeId: '2' },
    shows: 'Northlake/Plant/Auditor',
  },
  JobMappingConfigurationPage: { user: 'ruth.castellanos', shows: /One HR job|Un emploi RH/ },
  JobRelationshipImportPage: { user: 'ruth.castellanos', shows: /Download template|Télécharger le modèle/ },
  IntegrationConfigurationPage: { user: 'ruth.castellanos', shows: /are linked|sont liés/ },

  SettingsPage: { shows: /Terms and privacy|Conditions et confidentialité/ },
  TermsAndPrivacyPage: { shows: /Privacy notice|Avis de confidentialité/ },
  ManageShortcutsPage: { shows: /^(Pay|Paie)$/ },
  ResetSettingsPage: { shows: /nothing to reset|rien à réinitialiser/ },
  SupportPage: { shows: /Your support code|Votre code d’assistance/ },
  InsightsPage: { shows: /Pay Hub/ },
  NotificationSettingsPage: { shows: /Turn on notifications|Activer les notifications/ },
  NotificationChannelPage: {
    params: { channel: 'inbox-todo' },
    shows: /something waits for you|quelque chose vous attend/,
  },
  ChangePasswordPage: { shows: /^(Change password|Changer le mot de passe)$/ },
  SearchPage: { shows: /Find pages|Trouvez des pages/ },

  BsHomePage: {
    user: 'ruth.castellanos',
    leadsTo: '/position-structure/list',
    isRoot: true,
    shows: /^(Add structure|Ajouter une structure)$/,
  },
  BsTreeListPage: { user: 'ruth.castellanos', isRoot: true, shows: /^(Add structure|Ajouter une structure)$/ },
  BsAddTreePage: { user: 'ruth.castellanos', params: { id: 'S103' }, shows: /Component company|Société membre/ },
  BsTreeStructurePage: { user: 'ruth.castellanos', params: { structureId: 'S101' }, shows: 'Northlake Foods UK Ltd.' },
  BsAllPositionsPage: { user: 'ruth.castellanos', shows: 'J25' },
  BsPositionsPage: {
    user: 'ruth.castellanos',
    params: { ...POSITION, jobOrgUnitId: 'JOB-J08' },
    shows: 'Machine Operator 01',
  },
  BsPositionsAddPage: {
    user: 'ruth.castellanos',
    params: { structureId: 'S101', structureNodeId: 'S101-N5', jobOrgUnitId: 'JOB-J08' },
    shows: /^(Alternate number|Autre numéro)$/,
  },
  BsPositionsEditPage: { user: 'ruth.castellanos', params: POSITION, shows: /^(Alternate number|Autre numéro)$/ },
  BsPositionsHistoryPage: { user: 'ruth.castellanos', params: POSITION, shows: /^(Position created|Poste créé)$/ },
  BsPositionsMovePage: { user: 'ruth.castellanos', params: POSITION, shows: /^(New place|Nouvel emplacement)$/ },
  BsTreeSearchPage: {
    user: 'ruth.castellanos',
    params: { structureId: 'S101' },
    shows: /^(Search for companies|Cherchez des sociétés)/,
  },
  PlaygroundPage: { shows: 'Welcome to the Playground' },
  ComponentsPlaygroundPage: { shows: 'Avatar' },
  ComponentsPlaygroundChildPage: { params: { page: 'avatar' }, shows: 'Avatar' },
  FeaturesPlaygroundPage: { shows: 'Html Sanitization' },
  FeaturesPlaygroundChildPage: { params: { feature: 'geolocation' }, shows: 'latitude' },
  GeolocationDemoPage: { shows: 'Cool Feature' },
  RecipesPlaygroundPage: { shows: 'Hub Page' },
  RecipesPlaygroundChildPage: { params: { recipe: 'checkbox' }, shows: 'Open Modal' },

  TeamInsights: { user: 'ruth.castellanos', params: { eeid: '100130' }, shows: /^(Median pay|Salaire médian)$/ },
  EmployeeInsightsPage: { user: 'ruth.castellanos', params: { eeid: '100130' }, shows: /^(Pay|Salaire)$/ },
  OpportunitiesListPage: { user: 'ruth.castellanos', shows: 'Shift Supervisor' },
  LaunchLearningPage: { answer: 'OK', shows: /^(Learning|Formation)$/ },
  TaskAssignmentPage: {
    user: 'daniel.okafor',
    params: { assignmentId: '1' },
    shows: /^(Task details|Détails de la tâche)$/,
  },
};
