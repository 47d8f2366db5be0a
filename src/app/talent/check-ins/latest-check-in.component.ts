/*
 * Shows in a section of another page when the user last met a given person and what is open
 * between them. It first looks up both of them in the performance service, and only with the other
 * person's id asks for meetings and action items. A new employee id starts all of this again, as
 * does a refresh by the page. If either of the two isn't known, a placeholder takes the place of
 * the row. Both the row and the action for a new meeting lead to the page of meetings with that
 * person.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { forkJoin } from 'rxjs';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { NavigationService } from '../../core/navigation/navigation.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ACTION_ITEMS, ALL_ACTION_ITEMS, readActionItems } from '../action-items/action-item.model';
import { actionItemCountText } from '../action-items/count-text';
import { TimeDisplayService } from '../performance/time-display.service';
import { LiveQuery } from '../performance/live-query';
import { PerformanceUserService } from '../performance/performance-user.service';
import { PerformancePerson, firstNameOf } from '../performance/performance.model';
import { MY_MEETINGS_WITH_PERSON_PAGE } from './check-ins.pages';
import { CHECK_INS } from './check-in.documents';

/**
 * Both are looked up together, so that the template can tell somebody who is unknown from a lookup
 * that failed.
 */
interface Two {
  readonly me: string | null;
  /** Null: the performance service doesn't know the employee. */
  readonly them: PerformancePerson | null;
}

/** What the user and another person have talked about last, and what is open between them. */
@Component({
  selector: 'pxa-latest-check-in',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'mobile.perf.checkins.featureName' | transloco" [actions]="newMeeting()" />
    <ng-container *pxaLoaded="people(); retry: refresh; let two">
      @if (!two.me || !two.them) {
        <pxa-list-placeholder kind="empty">{{ 'mobile.perf.checkins.notAvailable' | transloco }}</pxa-list-placeholder>
      } @else {
        <ul pxaRows *pxaLoaded="meetings.answer(); retry: askAll">
          <li>
            <button pxaRow type="button" data-automation="latest-meeting" (click)="viewMeeting()">
              {{ meetingText() }}
              @if (actionItemCountSubtext(); as line) {
                <span rowLine>{{ line }}</span>
              }
            </button>
          </li>
        </ul>
      }
    </ng-container>
  `,
})
export class LatestCheckInComponent {
  private readonly users = inject(PerformanceUserService);
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);
  private readonly times = inject(TimeDisplayService);
  private readonly ids = inject(PXEmployeeService);

  /** Employee number and company. */
  readonly employeeId = input.required<string>();

  protected readonly people = signal<RemoteValue<Two>>(notLoaded);
  protected readonly meetings = new LiveQuery(CHECK_INS, ({ checkIns }) => checkIns?._embedded?.checkInList ?? []);
  /**
   * Loading and errors of this query aren't shown: the line about action items is simply missing
   * or counts none until it has answered.
   */
  private readonly openItems = new LiveQuery(ACTION_ITEMS, readActionItems);
  private readonly firstName = computed(() => firstNameOf(this.people().value?.them));
  /** For the page's pull-to-refresh. */
  readonly isLoading = computed(() => {
    // The meetings count only once the other person is known, since they are never asked for
    // otherwise.
    const { loading, value } = this.people();
    return loading || (!!value?.them && this.meetings.answer().loading);
  });

  /**
   * Empty until the other person is found, so nobody can start a meeting with somebody whom the
   * service doesn't know.
   */
  protected readonly newMeeting = computed((): readonly PageAction[] =>
    this.people().value?.them
      ? [
          {
            label: { translationKey: 'pellix.New' },
            description: { translationKey: 'mobile.perf.checkins.newMeetingButton' },
            isPrimary: true,
            handler: () => this.createNewMeeting(),
          },
        ]
      : [],
  );
  protected readonly meetingText = computed(() => {
    // Takes the first meeting as the latest and sorts nothing itself, so it relies on the order of
    // the answer.
    const [latest] = this.meetings.answer().value ?? [];
    return latest
      ? this.times.getCheckInTimeDiff(latest)
      : this.texts.translate('mobile.perf.checkins.noMeeting', { firstName: this.firstName() });
  });
  protected readonly actionItemCountSubtext = computed(() => {
    const { me, them } = this.people().value ?? {};
    // The empty text makes the template leave out the whole line.
    if (!me || !them) return '';
    return actionItemCountText(
      this.openItems.answer().value?.items ?? [],
      { id: me, name: this.texts.translate('mobile.perf.actionItems.edit.me') },
      { id: them.id, name: this.firstName() },
    );
  });

  constructor() {
    // A required input can't be read yet in the constructor itself; the effect runs once it is
    // set, and again for each new value.
    effect(() => {
      this.employeeId();
      // Keeps the signals that refresh reads out of the effect, so that only the employee id
      // starts it again.
      untracked(() => this.refresh());
    });
  }

  readonly refresh = (): void => {
    const { eeid, coid } = this.ids.extractIds(this.employeeId());
    this.people.update((state) => startValue(state));
    // Waits for both lookups, and one error fails the two together. An id without a company is
    // looked up with an empty one.
    forkJoin({ me: this.users.getCurrentUser(), found: this.users.getUserByEeidAndCoid(eeid, coid ?? '') }).subscribe({
      next: ({ me, found }) => {
        this.people.update((state) => takeValue(state, { me, them: found?.userByEeidAndCoid ?? null }));
        // Has to come after the update, because askAll takes the participant from the people just
        // stored.
        this.askAll();
      },
      error: (error: unknown) => this.people.update((state) => failValue(state, error)),
    });
  };

  protected readonly askAll = (): void => {
    const participant = this.people().value?.them?.id;
    // Without the other person there is nobody to ask about, and both queries stay as they are.
    if (!participant) return;
    this.meetings.ask({ participant });
    // Asks by the other person, where the hub page asks by the user; the count is then given both
    // ids to find what is open between the two.
    this.openItems.ask({ assigneeOrSubject: participant, completed: false, size: ALL_ACTION_ITEMS });
  };

  protected viewMeeting(): void {
    this.openMeetings();
  }
  private createNewMeeting(): void {
    // The same page as for viewing; the query parameter is the only difference between the two
    // ways in.
    this.openMeetings({ a: 'add' });
  }

  private openMeetings(queryParams?: Readonly<Record<string, string>>): void {
    const participantId = this.people().value?.them?.id;
    // Does nothing while the other person isn't known, as the route can't be filled without an id.
    if (participantId)
      this.navigation.forward(MY_MEETINGS_WITH_PERSON_PAGE, { params: { participantId }, queryParams });
  }
}
