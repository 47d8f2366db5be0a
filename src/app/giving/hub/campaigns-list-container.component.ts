import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map } from 'rxjs';
import { ErrorBannerFactory } from '../../core/errors/error-banner-factory';
import { InfiniteListComponent } from '../../ui-kit/list/infinite-list.component';
import { LoadCampaignsList, RefreshCampaignsList } from '../giving.actions';
import {
  getCampaigns,
  getCampaignsHasMore,
  getCampaignsLoadError,
  getCampaignsLoading,
  getCampaignsOffset,
} from '../giving.state';
import { CampaignCardsComponent } from './campaign-cards.component';

/** Every campaign, page by page. */
@Component({
  selector: 'pxa-campaigns-list-container',
  imports: [CampaignCardsComponent, InfiniteListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.giving.noCampaigns"
      [items]="campaigns()"
      [loading]="loading()"
      [hasMore]="hasMore()"
      [error]="error()"
      [lblErrorToken]="companyErrorTokens()[0]?.errorMessage"
      [actions]="companyErrorTokens()"
      [spinnerWrapInCard]="false"
      (loadMore)="loadMoreCampaigns()"
      (refreshData)="refreshData()"
    >
      <pxa-campaign-cards [campaigns]="campaigns()" />
    </pxa-infinite-list>
  `,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
    pxa-infinite-list {
      /* it keeps clear of the page's sides itself */
      --orvo_sys_page_side: 0px;
      display: block;
      width: min(60rem, 100% - 2rem);
      margin-inline: auto;
      padding-bottom: var(--orvo_sys_space_xl);
    }
    @container (min-width: 768px) {
      pxa-infinite-list {
        width: min(60rem, 100% - 7rem);
        padding-top: 2rem;
      }
    }
  `,
})
export class CampaignsListContainerComponent extends ErrorBannerFactory {
  protected readonly loading = this.store.selectSignal(getCampaignsLoading);
  protected readonly hasMore = this.store.selectSignal(getCampaignsHasMore);
  protected readonly campaigns = this.store.selectSignal(getCampaigns);
  protected readonly error = this.store.selectSignal(getCampaignsLoadError);
  private readonly offset = this.store.selectSignal(getCampaignsOffset);

  private readonly error$ = this.store.select(getCampaignsLoadError);
  protected readonly companyErrorTokens = toSignal(
    combineLatest([this.error$.pipe(this.createServer404()), this.error$.pipe(this.createServerError())]).pipe(
      map((banners) => banners.filter((banner) => banner !== undefined)),
    ),
    { initialValue: [] },
  );

  protected loadMoreCampaigns(): void {
    this.store.dispatch(LoadCampaignsList({ payload: { offset: this.offset(), upsert: true } }));
  }

  refreshData(): void {
    this.store.dispatch(RefreshCampaignsList());
  }
}
