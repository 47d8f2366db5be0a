/*
 * Puts a shortened timeline on a person's profile and leads from it to the whole history or to one
 * event. The id becomes a stream, and from it come the events, whether the viewer is that person,
 * and whether the history may be seen. These three signals together decide if the section appears.
 * What the timeline emits ends in the two methods below, which track the click and then navigate.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../../platform';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { EmployeeProfileFacade } from '../../profile/employee-profile.facade';
import { VIEW_HISTORY } from '../employment-rights';
import { JOB_HISTORY_DETAIL_PAGE, JOB_HISTORY_PAGE } from '../employment.pages';
import { EmploymentHistoryService } from './employment-history.service';
import { EmploymentTimelineComponent } from './employment-timeline.component';

/** On the profile: the newest events of the employment and the first, with the way to all. */
@Component({
  selector: 'pxa-employment-timeline-preview',
  imports: [EmploymentTimelineComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showEmploymentHistory()) {
      <pxa-section>
        <pxa-section-heading
          data-automation="employment-list-header"
          [label]="'pellix.History' | transloco"
          [actions]="viewAll"
        />
        @if (employmentHistory()?.length) {
          <pxa-employment-timeline
            isSummaryView
            data-automation="employment-tab-info-card"
            [employmentHistory]="employmentHistory() ?? []"
            (viewAllClicked)="viewAllEmploymentHistory()"
            (empHistoryItemClicked)="viewEmploymentHistoryDetails($event)"
          />
        } @else {
          <pxa-list-placeholder kind="empty">{{ 'mobile.people.history.none' | transloco }}</pxa-list-placeholder>
        }
      </pxa-section>
    }
  `,
})
export class EmploymentTimelinePreviewComponent {
  private readonly history = inject(EmploymentHistoryService);
  private readonly people = inject(EmployeeProfileFacade);
  private readonly rights = inject(PersonRights);
  private readonly navigation = inject(NavigationService);
  private readonly analytics = inject(AnalyticsAgentService);

  /** The complete id. */
  readonly id = input.required<string>();
  /**
   * The services answer per id with streams, so each signal below switches over from here and
   * leaves the former person's stream when the id changes.
   */
  private readonly id$ = toObservable(this.id);

  /**
   * Undefined until a first history has come, which keeps the section hidden during the first
   * load.
   */
  protected readonly employmentHistory = toSignal(
    this.id$.pipe(switchMap((id) => this.history.getEmploymentHistoryByEmployeeId(id))),
  );
  private readonly isMyself = toSignal(this.id$.pipe(switchMap((id) => this.people.isMyself$(id))));
  /**
   * Undefined until the right is answered, and that counts as no.
   */
  private readonly mayView = toSignal(this.id$.pipe(switchMap((id) => this.rights.has(id, VIEW_HISTORY))));
  /** Of others an empty one says nothing. */
  protected readonly showEmploymentHistory = computed(() => {
    const events = this.employmentHistory();
    // With 0 events the own profile shows the section and its placeholder, another person's shows
    // nothing. As long as isMyself is undefined, an empty list is hidden as well.
    return !!this.mayView() && !!events && (this.isMyself() || events.length > 0);
  });
  protected readonly viewAll: readonly PageAction[] = [
    {
      label: { translationKey: 'pellix.ViewAll' },
      isPrimary: true,
      daKey: 'view-all-history-button',
      // The arrow keeps the component as `this`, and the newest event is looked up at the click,
      // not when the list is built.
      handler: () => this.viewAllEmploymentHistory(),
    },
  ];

  protected viewAllEmploymentHistory(): void {
    // The events come newest first, so the first one is what the history page gets as its record.
    const newest = this.employmentHistory()?.[0];
    // The heading offers this action over an empty own history too. Leaving here means that
    // nothing is tracked and no page opens.
    if (!newest) return;
    this.analytics.track({ eventName: 'Mobile - HR - Employment history opened' });
    this.navigation.forward(JOB_HISTORY_PAGE, { params: { id: this.id(), recordId: newest.id } });
  }

  /**
   * Gets the id the timeline emitted. Restricted events have no button there and so don't arrive
   * here.
   */
  protected viewEmploymentHistoryDetails(recordId: string): void {
    this.analytics.track({ eventName: 'Mobile - HR - Employment history item opened' });
    this.navigation.forward(JOB_HISTORY_DETAIL_PAGE, { params: { id: this.id(), recordId }, inSplit: true });
  }
}
