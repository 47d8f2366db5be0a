import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../core/navigation/navigation.service';
import { knowledgeBaseActions, requestFormActions } from '../core/hrsd.actions';
import { KNOWLEDGE_BASE_ARTICLE_PAGE, KNOWLEDGE_BASE_CATEGORY_PAGE } from '../hr-help.pages';

/** Opens what the knowledge base holds. Its data are on their way before the page is. */
@Injectable({ providedIn: 'root' })
export class KnowledgeBaseOpener {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);

  viewCategory({ id, slug }: { readonly id: string; readonly slug: string }): void {
    this.loadFormsOf(slug);
    this.navigation.forward(KNOWLEDGE_BASE_CATEGORY_PAGE, { params: { categoryId: id } });
  }
  loadFormsOf(slug: string): void {
    for (const isDefault of [false, true])
      this.store.dispatch(requestFormActions.loadRequestForms({ payload: { categoryId: slug, isDefault } }));
  }

  viewArticle({ id }: { readonly id: string }): void {
    this.store.dispatch(knowledgeBaseActions.loadArticleDetails({ payload: { id } }));
    this.navigation.forward(KNOWLEDGE_BASE_ARTICLE_PAGE, { params: { articleId: id } });
  }
}
