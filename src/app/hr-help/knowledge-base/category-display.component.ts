import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { HrsdLanguageService } from '../core/hrsd-language.service';
import { HrsdCategory } from '../core/hrsd.records';

/** The card of a category. What a tap on it does is up to the page. */
@Component({
  selector: 'hrsd-category-display',
  imports: [RowComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.role]': 'getListItemRole()' },
  template: `
    @if (getLinkRole(); as role) {
      <button pxaRow type="button" [attr.role]="role" [attr.aria-describedby]="getCategoryDescriptionId()">
        {{ name() }}
        @if (showCategoryDescription()) {
          <span rowLine [id]="getCategoryDescriptionId()">{{ description() }}</span>
        }
      </button>
    } @else {
      <div pxaRow>
        @if (showCategoryTitle()) {
          {{ name() }}
        }
        @if (showCategoryDescription()) {
          <span rowLine [id]="getCategoryDescriptionId()">{{ description() }}</span>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class CategoryDisplayComponent {
  private readonly language = inject(HrsdLanguageService);

  readonly category = input.required<HrsdCategory>();
  /** Its position, in lists only. */
  readonly categoryIndex = input<string>();
  readonly showCategoryTitle = input(false, { transform: booleanAttribute });

  protected readonly name = computed(() => this.language.getCategoryName(this.category()));
  protected readonly description = computed(() => this.language.getCategoryDescription(this.category()));
  protected readonly showCategoryDescription = computed(() => this.description() !== '');
  private readonly isListed = computed(() => this.showCategoryTitle() && this.categoryIndex() !== undefined);

  protected getCategoryDescriptionId(): string | null {
    const index = this.categoryIndex();
    if (!this.showCategoryDescription()) return null;
    return `hrsd-category-description-id${index === undefined ? '' : `-${index}`}`;
  }
  protected getListItemRole(): string | null {
    return this.isListed() ? 'listitem' : null;
  }
  protected getLinkRole(): string | null {
    return this.isListed() ? 'link' : null;
  }
}
