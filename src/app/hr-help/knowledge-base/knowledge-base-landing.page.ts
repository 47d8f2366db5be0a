import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { knowledgeBaseActions } from '../core/hrsd.actions';
import { HrsdCategory, HrsdPageSize, HrsdRequestStatus } from '../core/hrsd.records';
import { getCategories, selectCategories } from '../core/knowledge-base.state';
import { RequestCard, getRequestCards, getRequestCardsError } from '../core/requests.state';
import { KNOWLEDGE_BASE_REQUESTS_PAGE } from '../hr-help.pages';
import { RequestFormOpener } from '../request-form/request-form-opener.service';
import { RequestOpener } from '../requests/request-opener.service';
import { CategoryDisplayComponent } from './category-display.component';
import { KnowledgeBaseOpener } from './knowledge-base-opener.service';
import { KnowledgeBaseSearchService } from './knowledge-base-search.service';
import { RequestCardsComponent } from './request-cards.component';

/** The way into the help desk: what the user has asked, and where answers stand already. */
@Component({
  selector: 'hrsd-knowledge-base',
  imports: [CategoryDisplayComponent, RequestCardsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page
      pageType="list"
      surfaceStyle="light-darker"
      pageTitle="mobile.home.knowledgeBase"
      [pageActions]="pageActions"
    >
      <kelq-content-area contentLoaded [isLoading]="list().loading" (pullToRefresh)="reload()">
        <pxa-section-heading
          data-automation="hrsd-knowledge-base-request-title"
          [label]="'pellix.Requests' | transloco"
          [actions]="requestActions()"
        />
        @if (cards(); as shown) {
          @if (shown.length === 0) {
            <p class="none" data-automation="hrsd-knowledge-base-no-request-information">
              {{ 'hrsd.landing.noRequests' | transloco }}
            </p>
          } @else {
            <hrsd-request-cards [cards]="shown" (opened)="goToRequest($event)" />
          }
        } @else if (cardsError(); as error) {
          <pxa-list-placeholder showRetry [error]="error" (retry)="loadRequests()">{{
            'hrsd.requests.notLoaded' | transloco
          }}</pxa-list-placeholder>
        } @else {
          <pxa-list-spinner rows="2" wrapInCard />
        }

        <pxa-section-heading data-automation="hrsd-knowledge-base-title" [label]="'hrsd.knowledgeBase' | transloco" />
        <pxa-infinite-list
          lblEmptyToken="hrsd.categories.noneFound"
          [items]="categories()"
          [loading]="list().loading"
          [hasMore]="list().hasMore"
          [error]="list().error"
          (loadMore)="loadMoreCategories()"
          (reload)="reloadCategories()"
        >
          <ul pxaRows role="list" data-automation="hrsd-categories-list">
            @for (category of categories(); track category.id; let index = $index) {
              <li role="presentation">
                <hrsd-category-display
                  showCategoryTitle
                  data-automation="hrsd-category-item"
                  [category]="category"
                  [categoryIndex]="index + ''"
                  (click)="viewCategory(category)"
                />
              </li>
            }
          </ul>
        </pxa-infinite-list>
      </kelq-content-area>
    </kelq-page>
  `,
  styles: `
    .none {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) var(--orvo_sys_space_l);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class KnowledgeBaseLandingComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly opener = inject(KnowledgeBaseOpener);
  private readonly search = inject(KnowledgeBaseSearchService);
  private readonly forms = inject(RequestFormOpener);
  private readonly requests = inject(RequestOpener);
  private readonly texts = inject(ShownTexts);

  protected readonly list = this.store.selectSignal(selectCategories);
  protected readonly categories = this.store.selectSignal(getCategories);
  protected readonly cards = this.store.selectSignal(getRequestCards);
  protected readonly cardsError = this.store.selectSignal(getRequestCardsError);

  protected readonly pageActions: readonly PageAction[] = [
    {
      icon: 'search',
      isPrimary: true,
      daKey: 'search-button',
      description: { translationKey: 'pellix.Search' },
      // a category's own form needs the category around it
      handler: () =>
        this.search.showSearch({ viewForm: ({ id }) => this.forms.open({ formId: id }), hasDefaultForms: false }),
    },
  ];
  protected readonly requestActions = computed((): readonly PageAction[] => [
    {
      isPrimary: true,
      label: { translationKey: 'pellix.ViewAll' },
      description: { value: `${this.texts.translate('pellix.ViewAll')} ${this.texts.translate('pellix.Requests')}` },
      daKey: 'hrsd-requests-view-all-button',
      handler: () => this.viewAllRequests(),
    },
  ]);

  constructor() {
    inject(PageTitleService).setTitleNoBranding(`${this.texts.translate('mobile.home.knowledgeBase')} | Pellix`);
  }

  protected reload(): void {
    this.reloadCategories();
    this.loadRequests();
  }
  protected reloadCategories(): void {
    this.store.dispatch(knowledgeBaseActions.reloadCategories({ payload: { perPage: HrsdPageSize } }));
  }
  protected loadMoreCategories(): void {
    this.store.dispatch(knowledgeBaseActions.loadMoreCategories({ payload: { perPage: HrsdPageSize } }));
  }
  protected loadRequests(): void {
    this.store.dispatch(knowledgeBaseActions.loadKnowledgeBasePage());
  }

  protected viewCategory(category: HrsdCategory): void {
    this.opener.viewCategory(category);
  }
  protected viewAllRequests(): void {
    this.navigation.forward(KNOWLEDGE_BASE_REQUESTS_PAGE);
  }
  protected goToRequest({ requestId, formId, status }: RequestCard): void {
    if (status === HrsdRequestStatus.DRAFT) this.forms.open({ draftId: requestId, formId });
    else this.requests.openRequest({ id: requestId }, 'open');
  }
}
