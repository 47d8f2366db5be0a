import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { MarkupWithFilesDirective } from '../../ui-kit/text/markup-with-files.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HrsdContentFiles } from '../core/hrsd-content-files.service';
import { HrsdLanguageService } from '../core/hrsd-language.service';
import { knowledgeBaseActions } from '../core/hrsd.actions';
import { HrsdArticle } from '../core/hrsd.records';
import { getArticleDetailsById } from '../core/knowledge-base.state';
import { KNOWLEDGE_BASE_PAGE } from '../hr-help.pages';
import { CategoryChipComponent } from './category-chip.component';
import { RelatedArticlesComponent } from './related-articles.component';

/** One article of the knowledge base. */
@Component({
  selector: 'hrsd-knowledge-base-article',
  imports: [CategoryChipComponent, MarkupWithFilesDirective, RelatedArticlesComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageType="list" surfaceStyle="light-darker" pageTitle="hrsd.help.article" [fallbackPageId]="landing">
      <kelq-content-area contentLoaded [isLoading]="state().loading">
        <ng-container *pxaLoaded="state(); retry: load; let article">
          <article class="card">
            <h2 data-automation="hrsd-article-detail-name">{{ getArticleTitle(article) }}</h2>
            @if (article.categories_ids.length) {
              <hrsd-category-chip data-automation="hrsd-article-category-chip" [categoryIds]="article.categories_ids" />
            }
            @if (body(); as markup) {
              <div
                class="articleBody"
                data-automation="hrsd-article-detail-version-body"
                [pxaMarkupWithFiles]="markup"
                [files]="files"
              ></div>
            }
          </article>
          <pxa-section-heading
            data-automation="hrsd-related-articles-header"
            [label]="'hrsd.relatedArticles' | transloco"
          />
          <hrsd-related-articles
            data-automation="hrsd-related-articles"
            [categoryIds]="article.categories_ids"
            [articleId]="article.id"
          />
        </ng-container>
      </kelq-content-area>
    </kelq-page>
  `,
  styleUrl: './knowledge-base-article.page.css',
})
export class KnowledgeBaseArticlePageComponent {
  private readonly store = inject(Store);
  private readonly language = inject(HrsdLanguageService);
  protected readonly files = inject(HrsdContentFiles);
  protected readonly landing = KNOWLEDGE_BASE_PAGE;

  private readonly articleId = inject(ActivatedRoute).snapshot.paramMap.get('articleId') ?? '';
  protected readonly state = this.store.selectSignal(getArticleDetailsById({ articleId: this.articleId }));
  protected readonly body = computed(() => {
    const article = this.state().value;
    return article && this.getBody(article);
  });

  constructor() {
    const article = this.state().value;
    const title = inject(PageTitleService);
    if (article) title.setTitle(this.getArticleTitle(article));
    else title.setTitleByKey('hrsd.articles');
  }

  protected readonly load = (): void =>
    this.store.dispatch(knowledgeBaseActions.loadArticleDetails({ payload: { id: this.articleId } }));

  protected getArticleTitle(article: HrsdArticle): string {
    return this.language.getArticleTitle(article);
  }
  private getBody(article: HrsdArticle): string {
    return this.language.getArticleDetailVersion(article)?.body ?? '';
  }
}
