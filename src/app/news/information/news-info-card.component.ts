import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NewsInfoActionsService } from './news-info-actions.service';
import { NewsInfoThumbnailSrcPipe } from './news-info.pipes';
import { NewsInfoItem } from './news-information.model';
import { NewsInformationService } from './news-information.service';

/** From this height on a card has room for more lines. */
const TALL_SCREEN = 1080;

/** An item where there is room for its picture and its first lines. */
@Component({
  selector: 'news-info-card',
  imports: [AsyncPipe, NewsInfoThumbnailSrcPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-card
      nonActionable
      role="group"
      [attr.aria-label]="item().title"
      [class.has-thumbnail]="!!item().thumbnailUrl"
      [class.has-action]="!!actionIcon()"
      [src]="(item().thumbnailUrl | newsInfoThumbnailSrc: item().contentId | async) ?? undefined"
      [imageHeight]="item().thumbnailUrl ? (isLarge() ? '10.75rem' : '9rem') : undefined"
    >
      <button type="button" class="words" (click)="news.showContentItem(item().contentId)">
        <span class="title" [class]="lines().title">{{ item().title }}</span>
        <span class="text" [class]="lines().text">{{ item().words }}</span>
      </button>
      @if (actionIcon(); as action) {
        <orvo-button
          class="action"
          emphasis="low"
          iconOnly
          [parentIcon]="action.icon"
          [description]="action.translationKeyDescription | transloco"
          [attr.aria-label]="action.translationKeyDescription | transloco"
          (click)="actions.invokeAction(item())"
        />
      }
    </orvo-card>
  `,
  styles: `
    :host {
      display: block;
    }
    orvo-card {
      height: 100%;
    }
    /* the whole card opens the item */
    .words {
      display: block;
      width: 100%;
      padding: var(--orvo_sys_space_l);
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    .words::after {
      position: absolute;
      inset: 0;
      content: '';
    }
    .has-action .words {
      padding-bottom: 3.5rem;
    }
    .title {
      display: block;
      font: var(--orvo_sys_type_row);
      overflow-wrap: anywhere;
    }
    .text {
      margin-top: var(--orvo_sys_space_xs);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      overflow-wrap: anywhere;
    }
    .action {
      position: absolute;
      z-index: 1;
      inset: auto var(--orvo_sys_space_s) var(--orvo_sys_space_s) auto;
    }
  `,
})
export class NewsInfoCardComponent {
  protected readonly news = inject(NewsInformationService);
  protected readonly actions = inject(NewsInfoActionsService);
  protected readonly isLarge = toSignal(inject(ResponsiveService).isHeightGreaterThanOrEqualTo(TALL_SCREEN));

  readonly item = input.required<NewsInfoItem>();
  protected readonly actionIcon = computed(() => this.actions.getActionIcon(this.item()));
  /** Words fill the place that a picture would take. */
  protected readonly lines = computed(() => {
    if (!this.item().thumbnailUrl) return { title: '', text: this.isLarge() ? 'orvo-truncate-12' : 'orvo-truncate-9' };
    const both = this.isLarge() ? 'orvo-truncate-3' : 'orvo-truncate-2';
    return { title: both, text: both };
  });
}
