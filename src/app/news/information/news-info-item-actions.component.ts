import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { AppBarActionService } from '../../ui-kit/app-bar/app-bar-action.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NewsInfoActionType, NewsInfoActionsService } from './news-info-actions.service';
import { NewsInfoItem } from './news-information.model';

/** The buttons of an item. */
@Component({
  selector: 'news-info-item-actions',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': '$event.stopPropagation()' },
  template: `
    @for (action of actions; track action.icon) {
      <orvo-button
        emphasis="low"
        [description]="action.description | pxaLocalizedString"
        [attr.aria-label]="action.description | pxaLocalizedString"
        [attr.data-automation]="bar.actionAutomationKey(action)"
        [size]="actionType() === detail ? 'large' : 'medium'"
        [iconOnly]="!action.label"
        [parentIcon]="action.label ? action.icon : undefined"
        (click)="bar.actionClicked(action)"
      >
        @if (action.label; as label) {
          {{ label | pxaLocalizedString }}
        } @else if (action.icon) {
          <orvo-icon slot="icon-only" [name]="action.icon" />
        }
      </orvo-button>
    }
  `,
})
export class NewsInfoItemActionsComponent implements OnInit {
  private readonly itemActions = inject(NewsInfoActionsService);
  protected readonly bar = inject(AppBarActionService);

  readonly item = input.required<NewsInfoItem>();
  readonly actionType = input(NewsInfoActionType.NAVHEADER);

  protected readonly detail = NewsInfoActionType.DETAIL;
  protected actions: readonly PageAction[] = [];

  ngOnInit(): void {
    this.actions = this.itemActions.getActions(this.item(), this.actionType());
  }
}
