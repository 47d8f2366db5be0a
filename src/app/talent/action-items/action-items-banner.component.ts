import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { LiveQuery } from '../performance/live-query';
import { COMPLETED_ACTION_ITEMS_PAGE, MY_ACTION_ITEMS_PAGE } from '../check-ins/check-ins.pages';
import { ACTION_ITEMS, ActionItem, ActionItemDueState, readActionItems } from './action-item.model';
import { OPEN_STATES, dueStateOf } from './due-states';

const TEXTS = {
  [ActionItemDueState.OVERDUE]: {
    icon: 'alert-circle-outline',
    one: 'mobile.perf.actionItems.overdueBanner.singular',
    many: 'mobile.perf.actionItems.overdueBanner.plural',
  },
  [ActionItemDueState.DUE_TODAY]: {
    icon: 'today-outline',
    one: 'mobile.perf.actionItems.dueTodayBanner.singular',
    many: 'mobile.perf.actionItems.dueTodayBanner.plural',
  },
  [ActionItemDueState.DUE_SOON]: {
    icon: 'calendar-outline',
    one: 'mobile.perf.actionItems.dueSoonBanner.singular',
    many: 'mobile.perf.actionItems.dueSoonBanner.plural',
  },
  [ActionItemDueState.COMPLETED]: {
    icon: 'checkmark-circle-outline',
    one: 'mobile.perf.actionItems.completedBanner',
    many: 'mobile.perf.actionItems.completedBanner',
  },
} as const;

/** The user's own action items in one line: the most urgent ones, and the way to them. */
@Component({
  selector: 'pxa-action-items-banner',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (summary(); as shown) {
      <ul pxaRows>
        <li>
          @if (shown.count > 0) {
            <button pxaRow type="button" data-automation="action-items-banner" (click)="onClickActionItemBanner()">
              <orvo-icon rowIcon aria-hidden="true" [name]="texts()!.icon" />
              {{ (shown.count === 1 ? texts()!.one : texts()!.many) | transloco: { count: shown.count } }}
            </button>
          } @else {
            <div pxaRow>
              <orvo-icon rowIcon name="checkbox-outline" aria-hidden="true" />
              {{ 'mobile.perf.actionItems.emptyBanner' | transloco }}
            </div>
          }
        </li>
      </ul>
    }
  `,
})
export class ActionItemsBannerComponent {
  private readonly navigation = inject(NavigationService);

  readonly me = input.required<string>();
  /** What is open between the user and anybody. */
  readonly openItems = input.required<readonly ActionItem[]>();

  private readonly completed = new LiveQuery(ACTION_ITEMS, readActionItems);
  private readonly own = computed(() => this.openItems().filter(({ assignee }) => assignee === this.me()));

  /** Null until it is known. */
  protected readonly summary = computed(() => {
    const states = this.own().map(dueStateOf);
    const state = OPEN_STATES.find((one) => states.includes(one));
    if (state) return { state, count: states.filter((one) => one === state).length };
    const done = this.completed.answer().value;
    return done && { state: ActionItemDueState.COMPLETED, count: done.total };
  });
  protected readonly texts = computed(() => {
    const summary = this.summary();
    return summary && TEXTS[summary.state];
  });

  constructor() {
    effect(() => {
      const [assignee, own] = [this.me(), this.own()];
      if (own.length === 0) untracked(() => this.completed.ask({ assignee, completed: true, size: 1 }));
    });
  }

  protected onClickActionItemBanner(): void {
    if (this.summary()?.state === ActionItemDueState.COMPLETED) {
      const params = { navigatedFromCheckinsHub: 'true' };
      this.navigation.forward(COMPLETED_ACTION_ITEMS_PAGE, { queryParams: params });
    } else this.navigation.forward(MY_ACTION_ITEMS_PAGE);
  }
}
