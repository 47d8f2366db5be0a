import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MarkupWithFilesDirective } from '../../ui-kit/text/markup-with-files.directive';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NewsInfoActionType, NewsInfoActionsService } from './news-info-actions.service';
import { NewsInfoDownloadDialogComponent } from './news-info-download-dialog.component';
import { newsInfoContentHtml, NewsInfoFiles } from './news-info-files';
import { NewsInfoItemActionsComponent } from './news-info-item-actions.component';
import { NewsInfoThumbnailSrcPipe } from './news-info.pipes';
import { NewsInformationService } from './news-information.service';

/** One item, over the page from which it was opened. */
@Component({
  selector: 'news-info-detail',
  imports: [
    AsyncPipe,
    MarkupWithFilesDirective,
    NewsInfoDownloadDialogComponent,
    NewsInfoItemActionsComponent,
    NewsInfoThumbnailSrcPipe,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page isOverlay isModal [pageActions]="actions()">
      <kelq-content-area
        [contentLoaded]="!!item()"
        [isLoading]="state().loading"
        [hasError]="!!state().error"
        [errorMessage]="'mobile.news.itemError' | transloco"
        (errorRetry)="news.loadContentItem(itemId())"
      >
        @if (item(); as shown) {
          <main id="news-info-main-content">
            @if (shown.thumbnailUrl) {
              <div class="picture">
                <img
                  alt=""
                  role="presentation"
                  [src]="shown.thumbnailUrl | newsInfoThumbnailSrc: shown.contentId | async"
                />
              </div>
            }
            <h1>{{ shown.title }}</h1>
            @if (shown.text) {
              <div class="text" [pxaMarkupWithFiles]="shown.text" [allowed]="markup" [files]="files()!"></div>
            }
            <news-info-item-actions [item]="shown" [actionType]="place" />
          </main>
        }
      </kelq-content-area>
      <news-info-download-dialog />
    </kelq-page>
  `,
  styleUrl: './news-info-detail.component.css',
})
export class NewsInfoDetailComponent {
  protected readonly news = inject(NewsInformationService);
  private readonly itemActions = inject(NewsInfoActionsService);
  private readonly newsFiles = inject(NewsInfoFiles);

  readonly itemId = input.required<number>();
  protected readonly place = NewsInfoActionType.DETAIL;
  protected readonly state = computed(() => this.news.newsInfoItemById(this.itemId())());
  protected readonly item = computed(() => this.state().value);
  protected readonly markup = newsInfoContentHtml;
  /** The same ones for as long as the item is the same: the text isn't drawn anew. */
  protected readonly files = computed(() => {
    const item = this.item();
    return item && this.newsFiles.of(item);
  });
  protected readonly actions = computed(() => {
    const item = this.item();
    return item ? this.itemActions.getActions(item, NewsInfoActionType.NAVHEADER) : [];
  });
}
