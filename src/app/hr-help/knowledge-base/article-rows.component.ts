import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { HrsdLanguageService } from '../core/hrsd-language.service';
import { HrsdArticle } from '../core/hrsd.records';

/** Articles by their titles. */
@Component({
  selector: 'hrsd-article-rows',
  imports: [RowComponent, RowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (article of articles(); track article.id; let index = $index) {
        <li [attr.data-automation]="automation() + '-item'">
          <button pxaRow type="button" role="link" (click)="opened.emit(article)">
            <span [id]="automation() + '-name-' + index" [attr.data-automation]="automation() + '-name'">{{
              language.getArticleTitle(article)
            }}</span>
          </button>
        </li>
      }
    </ul>
  `,
})
export class ArticleRowsComponent {
  protected readonly language = inject(HrsdLanguageService);

  readonly articles = input.required<readonly HrsdArticle[]>();
  readonly automation = input('hrsd-article');
  readonly opened = output<HrsdArticle>();
}
