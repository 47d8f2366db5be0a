import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NewsInfoActionType, NewsInfoActionsService } from './news-info-actions.service';
import { NewsInfoCardCarouselComponent } from './news-info-card-carousel.component';
import { NewsInfoCardComponent } from './news-info-card.component';
import { NewsInfoItemActionsComponent } from './news-info-item-actions.component';
import { NewsInfoThumbnailSrcPipe } from './news-info.pipes';
import { NewsInfoItem } from './news-information.model';
import { NewsInformationService } from './news-information.service';

/** More is cut by the row anyway. */
const LIST_TEXT_LENGTH = 200;

@Component({
  selector: 'news-info-item-thumbnail',
  imports: [AsyncPipe, NewsInfoThumbnailSrcPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (newsInfoItem(); as item) {
      <orvo-thumbnail [src]="(item.thumbnailUrl | newsInfoThumbnailSrc: item.contentId | async) ?? undefined" />
    }
  `,
})
export class NewsInfoItemThumbnailComponent {
  readonly newsInfoItem = input<NewsInfoItem | null>();
}

/** An item as a row, on narrow screens. */
@Component({
  selector: 'news-list-item',
  imports: [NewsInfoItemActionsComponent, NewsInfoItemThumbnailComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-list-item
      tabindex="0"
      hasDivider
      [attr.primary-id]="'content-' + newsInfoItem().contentId"
      (orvoListItemClicked)="itemClicked.emit()"
    >
      @if (newsInfoItem().thumbnailUrl) {
        <news-info-item-thumbnail slot="left" [newsInfoItem]="newsInfoItem()" />
      }
      <orvo-label type="primary" class="orvo-truncate-3">{{ newsInfoItem().title }}</orvo-label>
      @if (text(); as words) {
        <orvo-label type="tertiary" class="orvo-truncate-2">{{ words }}</orvo-label>
      }
      @if (hasActions) {
        <orvo-divider slot="right-divider" darker direction="vertical" />
        <news-info-item-actions
          slot="right"
          [id]="'content-' + newsInfoItem().contentId"
          [item]="newsInfoItem()"
          [actionType]="place"
        />
      }
    </orvo-list-item>
  `,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
    /* with large letters the buttons stand below the text */
    @container (max-width: 16rem) {
      orvo-divider {
        display: none;
      }
    }
  `,
})
export class NewsListItemComponent {
  private readonly actions = inject(NewsInfoActionsService);

  readonly newsInfoItem = input.required<NewsInfoItem>();
  readonly itemClicked = output();

  protected readonly place = NewsInfoActionType.LISTITEM;
  protected readonly text = computed(() => this.newsInfoItem().words?.slice(0, LIST_TEXT_LENGTH));
  protected get hasActions(): boolean {
    return this.actions.hasAction(this.newsInfoItem());
  }
}

/** Items as rows where there is little room, else as cards: in a row to scroll sideways, or all of them. */
@Component({
  selector: 'news-info-items',
  imports: [NewsInfoCardCarouselComponent, NewsInfoCardComponent, NewsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (items(); as shown) {
      @if (isList()) {
        <orvo-card hasBorder nonActionable>
          <orvo-list noTopPadding noBottomPadding>
            @for (item of shown; track item.contentId) {
              <news-list-item [newsInfoItem]="item" (itemClicked)="news.showContentItem(item.contentId)" />
            }
            @if (showViewAll()) {
              <orvo-list-item
                [attr.aria-label]="'pellix.ViewAll' | transloco"
                (orvoListItemClicked)="viewAllClicked.emit()"
              >
                <orvo-button emphasis="low">{{ 'pellix.ViewAll' | transloco }}</orvo-button>
              </orvo-list-item>
            }
          </orvo-list>
        </orvo-card>
      } @else if (isSummary()) {
        <news-info-card-carousel
          [items]="shown"
          [showViewAll]="showViewAll()"
          (viewAllClicked)="viewAllClicked.emit()"
        />
      } @else {
        <div class="grid">
          @for (item of shown; track item.contentId) {
            <news-info-card [item]="item" />
          }
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .grid {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(15rem, 1fr));
      gap: var(--orvo_sys_space_l);
    }
  `,
})
export class NewsInfoItemsComponent {
  protected readonly news = inject(NewsInformationService);
  protected readonly isList = toSignal(inject(ResponsiveService).isWidthLessThanOrEqualTo('s'));

  readonly items = input<readonly NewsInfoItem[] | null>();
  readonly showViewAll = input(false, { transform: booleanAttribute });
  readonly isSummary = input(false, { transform: booleanAttribute });
  readonly viewAllClicked = output();
}
