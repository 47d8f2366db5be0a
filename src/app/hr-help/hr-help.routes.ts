import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state/feature-slices';
import { pageRoutes } from '../core/pages/app-area';
import { HR_HELP_FEATURE } from './core/hr-help.feature';
import { HrsdChangesEffects } from './core/hrsd-changes.effects';
import { HrsdClientSettingsEffects } from './core/hrsd-client-settings.effects';
import { HrsdKnowledgeBaseEffects } from './core/hrsd-knowledge-base.effects';
import { HrsdRequestFormEffects } from './core/hrsd-request-form.effects';
import { HrsdRequestListEffects } from './core/hrsd-request-list.effects';
import { KNOWLEDGE_BASE_REDUCERS } from './core/knowledge-base.state';
import { REQUEST_FORMS_REDUCERS } from './core/request-forms.state';
import { HRSD_REQUESTS_REDUCERS } from './core/requests.state';
import { HR_HELP_PAGES } from './hr-help.pages';

export const HR_HELP_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(HR_HELP_FEATURE, {
        ...KNOWLEDGE_BASE_REDUCERS,
        ...HRSD_REQUESTS_REDUCERS,
        ...REQUEST_FORMS_REDUCERS,
      }),
      provideEffects(
        HrsdChangesEffects,
        HrsdClientSettingsEffects,
        HrsdKnowledgeBaseEffects,
        HrsdRequestFormEffects,
        HrsdRequestListEffects,
      ),
    ],
    children: pageRoutes(HR_HELP_PAGES, {
      HrsdKnowledgeBasePage: () =>
        import('./knowledge-base/knowledge-base-landing.page').then((module) => module.KnowledgeBaseLandingComponent),
      HrsdKnowledgeBaseCategoryPage: () =>
        import('./knowledge-base/knowledge-base-category.page').then(
          (module) => module.KnowledgeBaseCategoryPageComponent,
        ),
      HrsdKnowledgeBaseArticlePage: () =>
        import('./knowledge-base/knowledge-base-article.page').then(
          (module) => module.KnowledgeBaseArticlePageComponent,
        ),
      HrsdKnowledgeBaseRequestsPage: () =>
        import('./requests/knowledge-base-requests.page').then((module) => module.HrsdKnowledgeBaseRequestsPage),
      HrsdKnowledgeBaseRequestDetailPage: () =>
        import('./requests/knowledge-base-request-detail.page').then(
          (module) => module.HrsdKnowledgeBaseRequestDetailPage,
        ),
    }),
  },
];
