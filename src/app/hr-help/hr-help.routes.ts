import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state/feature-slices';
import { pageRoutes } from '../core/pages/app-area';
import { HR_HELP_FEATURE } from './core/hr-help.feature';
import { HrsdClientSettingsEffects } from './core/hrsd-client-settings.effects';
import { HrsdKnowledgeBaseEffects } from './core/hrsd-knowledge-base.effects';
import { HrsdRequestListEffects } from './core/hrsd-request-list.effects';
import { KNOWLEDGE_BASE_REDUCERS } from './core/knowledge-base.state';
import { HRSD_REQUESTS_REDUCERS } from './core/requests.state';
import { HR_HELP_PAGES } from './hr-help.pages';

export const HR_HELP_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(HR_HELP_FEATURE, { ...KNOWLEDGE_BASE_REDUCERS, ...HRSD_REQUESTS_REDUCERS }),
      provideEffects(HrsdClientSettingsEffects, HrsdKnowledgeBaseEffects, HrsdRequestListEffects),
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
    }),
  },
];
