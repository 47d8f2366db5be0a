import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HrsdLanguageService } from '../core/hrsd-language.service';
import { HrsdCategory } from '../core/hrsd.records';
import { getCategoryByIds, getCategoryLoading } from '../core/knowledge-base.state';
import { KnowledgeBaseOpener } from './knowledge-base-opener.service';

/** The categories of an article, each with the way to it. */
@Component({
  selector: 'hrsd-category-chip',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-chip-group [attr.aria-label]="'hrsd.article.relatedCategory' | transloco">
      @for (category of categories(); track category.id; let index = $index) {
        <orvo-chip
          [isDismissible]="false"
          [attr.aria-labelledby]="'hrsd-related-category-' + index"
          [attr.aria-describedby]="'hrsd-related-category-description-' + index"
          (click)="goToCategory(category)"
        >
          <orvo-label [id]="'hrsd-related-category-' + index">{{ language.getCategoryName(category) }}</orvo-label>
          <span
            [id]="'hrsd-related-category-description-' + index"
            [attr.aria-label]="'hrsd.article.inCategory' | transloco: { category: language.getCategoryName(category) }"
          ></span>
        </orvo-chip>
      }
      @if (isWaiting()) {
        <orvo-progress-circular indeterminate size="small" [description]="'mobile.common.loading' | transloco" />
      }
    </orvo-chip-group>
  `,
})
export class CategoryChipComponent {
  private readonly store = inject(Store);
  private readonly opener = inject(KnowledgeBaseOpener);
  protected readonly language = inject(HrsdLanguageService);

  readonly categoryIds = input.required<readonly string[]>();

  private readonly held = computed(() => this.store.selectSignal(getCategoryByIds({ ids: this.categoryIds() })));
  protected readonly categories = computed(() => this.held()());
  private readonly isLoading = this.store.selectSignal(getCategoryLoading);
  protected readonly isWaiting = computed(
    () => this.isLoading() && this.categories().length < this.categoryIds().length,
  );

  protected goToCategory(category: HrsdCategory): void {
    this.opener.viewCategory(category);
  }
}
