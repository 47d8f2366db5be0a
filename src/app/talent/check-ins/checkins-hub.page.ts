/*
 * Lists the people whom the user meets in three sections, with the time of a meeting and the open
 * action items below each name. Each section has a live query of its own, and one more brings the
 * action items; a refresh asks all of them together. Computed values turn the answers into rows
 * and decide between spinner, empty page, sections and error. Asking starts through the access
 * check, and again when the user comes back from another page. A click on a person or on the add
 * button leads on to other pages.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ActionItemsBannerComponent } from '../action-items/action-items-banner.component';
import { ACTION_ITEMS, ALL_ACTION_ITEMS, readActionItems } from '../action-items/action-item.model';
import { actionItemCountText } from '../action-items/count-text';
import { TimeDisplayService } from '../performance/time-display.service';
import { LiveQuery } from '../performance/live-query';
import { firstNameOf } from '../performance/performance.model';
import { MEETING_PERSON_SEARCH_PAGE, MY_MEETINGS_WITH_PERSON_PAGE } from './check-ins.pages';
import { checkInAccess } from '../performance/check-in-access';
import { MY_CHECK_INS, MyCheckInsData, MyCheckInsVariables } from './check-in.documents';
import { CheckIn, CheckInPerson } from './check-in.model';

/**
 * The values are sent to the service as they are, and their order here is the order of the
 * sections on the page. They have to stay strings: for a numeric enum, Object.values would also
 * give the names.
 */
export enum CheckinsHubViewType {
  MY_MANAGER = 'MY_MANAGER',
  MY_SUBORDINATES = 'MY_SUBORDINATES',
  EVERYONE_ELSE = 'EVERYONE_ELSE',
}
/**
 * Each view type needs its label here, as the sections look it up by the type.
 */
const CheckinsHubSectionLabel = {
  [CheckinsHubViewType.MY_MANAGER]: 'mobile.perf.checkins.section.myManager',
  [CheckinsHubViewType.MY_SUBORDINATES]: 'mobile.perf.checkins.section.myTeam',
  [CheckinsHubViewType.EVERYONE_ELSE]: 'mobile.perf.checkins.section.everyoneElse',
} as const;

/** The people that the user meets, and what is open between them. */
@Component({
  selector: 'pxa-checkins-hub-page',
  imports: [ActionItemsBannerComponent, IonContent, IonFab, IonFabButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.perf.checkins.featureName' | transloco" />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="access.me(); retry: access.check">
        @if (isLoading()) {
          <pxa-list-spinner rows="6" />
        } @else {
          @if (isEmpty()) {
            <pxa-list-placeholder kind="empty">
              {{ 'mobile.perf.checkins.oneOnOneMeetings.empty' | transloco }}
              {{ 'mobile.perf.checkins.noMeeting.placeholder' | transloco }}
            </pxa-list-placeholder>
          } @else {
            @if (openItems.answer().value; as open) {
              <pxa-action-items-banner [me]="currentUserUuid()" [openItems]="open.items" />
            }
            <pxa-failure-board indented [loads]="[{ state: refreshed(), load: refresh }]" />
            @for (section of sections(); track section.viewType) {
              <pxa-section-heading [label]="section.sectionLabel | transloco" />
              <pxa-infinite-list
                lblEmptyToken="mobile.search.noResultsMessage"
                lblErrorToken="mobile.core.error"
                [attr.data-automation]="section.teamSection ? 'people-list-' + section.position : null"
                [items]="section.rows"
                [loading]="section.loading"
                [hasRefresher]="$first"
                (refreshData)="refresh()"
              >
                <ul pxaRows>
                  @for (row of section.rows; track $index) {
                    <li>
                      <button pxaRow type="button" (click)="onClickPerson(row.person)">
                        <pxa-person-avatar rowIcon [initials]="row.person.name | pxaInitials" />
                        {{ row.person.name }}
                        @if (row.subtitle) {
                          <span rowLine [innerHTML]="row.subtitle | pxaSanitizeHtml: 'NO_HTML'"></span>
                        }
                        @if (row.actionItems) {
                          <span rowLine>{{ row.actionItems }}</span>
                        }
                      </button>
                    </li>
                  }
                </ul>
              </pxa-infinite-list>
            }
            @if (checkinsError(); as error) {
              <pxa-list-placeholder showRetry [error]="error" (retry)="refresh()">{{
                'mobile.core.error' | transloco
              }}</pxa-list-placeholder>
            }
          }
        }
      </ng-container>
      @if (access.me().value) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button
            data-automation="add-meeting"
            [attr.aria-label]="'mobile.perf.checkins.newMeetingButton' | transloco"
            (click)="addMeeting()"
            ><orvo-icon name="add" aria-hidden="true"
          /></ion-fab-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    pxa-person-avatar[rowIcon] {
      width: 2.5rem;
    }
    ion-fab orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class CheckinsHubPage {
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(ShownTexts);
  private readonly times = inject(TimeDisplayService);

  /** What is open between the user and anybody. */
  protected readonly openItems = new LiveQuery(ACTION_ITEMS, readActionItems);
  /**
   * One entry for each view type, at positions 0 to 2. Everything but the query is handed on to
   * the template by the sections below.
   */
  private readonly found = Object.values(CheckinsHubViewType).map((viewType, position) => {
    const teamSection = viewType !== CheckinsHubViewType.EVERYONE_ELSE;
    return {
      viewType,
      position,
      teamSection,
      sectionLabel: CheckinsHubSectionLabel[viewType],
      query: new LiveQuery<MyCheckInsData, MyCheckInsVariables, Found | null>(
        MY_CHECK_INS,
        ({ myCheckIns }, before) => {
          // Both lists are needed to build rows, so an answer that lacks either isn't used. A team
          // section then returns what it was given as the value before, while the section for
          // everyone else becomes null and drops out of the page.
          const { people, checkInList } = myCheckIns?._embedded ?? {};
          if (people && checkInList) return { people, checkins: checkInList };
          return teamSection ? before : null;
        },
      ),
    };
  });
  /**
   * False until the page has been left once, so that the first entry doesn't ask a second time
   * beside the access check.
   */
  private navigatedAway = false;

  /**
   * Wrapped in a function because refresh is a field that is set further down; handed over
   * directly, it would still be undefined here.
   */
  protected readonly access = checkInAccess('1:1 Meetings', () => this.refresh());
  /**
   * Empty until the access check has found the user, which is why coming back to the page tests it
   * before asking.
   */
  protected readonly currentUserUuid = computed(() => this.access.me().value ?? '');

  /** What is there stays while it is asked for again. */
  protected readonly isLoading = computed(() =>
    this.found.some(({ query }) => query.answer().loading && query.answer().day === null),
  );
  /** Of the lists that are there, and the action items: they are asked for together, and one try is for all of them. */
  protected readonly refreshed = computed(() => {
    // Lists without a value are left to checkinsError, which shows its own placeholder with a
    // retry.
    const lists = this.found.map(({ query }) => query.answer()).filter(({ value }) => value);
    // a list that is missing offers the same try by itself
    const answers = this.checkinsError() ? lists : [...lists, this.openItems.answer()];
    // One list still on its way is enough for loading. Of several errors the first counts, in the
    // order of the sections, with the action items last.
    return {
      loading: answers.some(({ loading }) => loading),
      error: answers.find(({ error }) => error)?.error ?? null,
    };
  });
  /** Of those that aren't. */
  protected readonly checkinsError = computed(
    () => this.found.find(({ query }) => !query.answer().value && query.answer().error)?.query.answer().error ?? null,
  );
  /**
   * A list without a value gives no section, nor does a team section without people. The section
   * for everyone else stays when it has no rows and shows its empty text: with one manager, no
   * team and no other meetings, two sections remain.
   */
  protected readonly sections = computed(() =>
    this.found
      .map(({ query, ...section }) => {
        const { value, loading } = query.answer();
        return { ...section, loading, rows: value && this.rowsOf(value, section.teamSection) };
      })
      .filter(({ rows, teamSection }) => rows && (rows.length > 0 || !teamSection)),
  );
  /**
   * Holds too when no section is left at all, since every is true for an empty array. A list that
   * failed rules it out, because nobody knows whether it would have had rows.
   */
  protected readonly isEmpty = computed(
    () => !this.checkinsError() && this.sections().every(({ rows }) => rows?.length === 0),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.checkins.featureName');
  }

  ionViewWillLeave(): void {
    this.navigatedAway = true;
  }
  /** What the user did on the page that lay above shows here. */
  ionViewWillEnter(): void {
    // Ionic keeps a page alive below the one opened above it, so the constructor doesn't run again
    // on the way back and the lists have to be asked for here.
    if (this.navigatedAway && this.currentUserUuid()) this.refresh();
    this.navigatedAway = false;
  }

  /**
   * An arrow function, because the template hands it on as a value and it would lose its this as a
   * plain method.
   */
  protected readonly refresh = (): void => {
    for (const { query, viewType } of this.found) query.ask({ viewType });
    // Needs the user's id, so it may run only once the access check has found it.
    this.openItems.ask({ assigneeOrSubject: this.currentUserUuid(), completed: false, size: ALL_ACTION_ITEMS });
  };

  protected onClickPerson({ uuid }: CheckInPerson): void {
    this.navigation.forward(MY_MEETINGS_WITH_PERSON_PAGE, { params: { participantId: uuid } });
  }
  protected addMeeting(): void {
    this.navigation.forward(MEETING_PERSON_SEARCH_PAGE);
  }

  /** The team by its people, all others by the meetings with them. */
  private rowsOf({ people, checkins }: Found, teamSection: boolean) {
    // A team member gets a row even without a meeting, then with no time below the name. For
    // everyone else the meetings lead: each gives one row, and one whose other participant isn't
    // among the people gives none.
    const met = teamSection
      ? people.map((person) => ({ person, checkin: this.getPersonCheckin(person, checkins) }))
      : checkins.map((checkin) => ({ person: this.getParticipantPerson(checkin, people), checkin }));
    return met.flatMap(({ person, checkin }) =>
      person
        ? [
            {
              person,
              subtitle: checkin && this.times.getCheckInTimeDiff(checkin),
              actionItems: this.getActionItemCountSubtext(person),
            },
          ]
        : [],
    );
  }

  private getPersonCheckin({ uuid }: CheckInPerson, checkins: readonly CheckIn[]): CheckIn | undefined {
    // The first match wins, so with several meetings the order in the answer decides whose time is
    // shown. Meetings without participants are passed over.
    return checkins.find(({ participants }) => participants?.includes(uuid));
  }
  private getParticipantPerson(checkin: CheckIn, people: readonly CheckInPerson[]): CheckInPerson | undefined {
    // The first id that isn't the user's counts: for the user 'me', the participants 'me' and
    // 'priya' give 'priya'. If there is no other, no person is found and the row is left out.
    const other = checkin.participants?.find((id) => id !== this.currentUserUuid());
    return people.find(({ uuid }) => uuid === other);
  }
  private getActionItemCountSubtext(person: CheckInPerson): string {
    // Until the action items have arrived it counts in an empty list, so the rows don't have to
    // wait for them.
    return actionItemCountText(
      this.openItems.answer().value?.items ?? [],
      { id: this.currentUserUuid(), name: this.texts.translate('mobile.perf.actionItems.edit.me') },
      { id: person.uuid, name: firstNameOf(person) },
    );
  }
}

/**
 * What one view type brings. Meetings name their participants by id only, so the people are needed
 * to turn them into rows.
 */
interface Found {
  readonly people: readonly CheckInPerson[];
  readonly checkins: readonly CheckIn[];
}
