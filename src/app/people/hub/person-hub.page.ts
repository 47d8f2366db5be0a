/*
 * Shows one person: a header with photo, name and rows, and below it the profile, the reason why
 * the person can't be shown, or a spinner. The id is taken from the route and may be a short form,
 * so the store selectors get it as it stands, while the actions and the Tavro number wait for the
 * whole id. What comes from the store and the services ends up in signals that the template reads.
 * A pull to refresh dispatches the loads and leaves the end of the gesture to RefreshCompletion.
 * After renders the page also looks for the row named in the query and scrolls to it once.
 */
import { ChangeDetectionStrategy, Component, ElementRef, afterEveryRender, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { map, switchMap } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { selectEmployee, selectWholeId, selectWhyHidden } from '../../core/employee-data/employee-data.selectors';
import { employeeActions, personPageActions } from '../../core/employee-data/people/employee.actions';
import { EmploymentStatus, PersonHubViewMode } from '../../core/employee-data/people/employee.model';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleComponentsModule } from '../people-components.module';
import { AvatarPhotoUploadWrapperComponent } from '../photo/avatar-photo-upload-wrapper.component';
import { PersonActionsService } from './person-actions.service';
import { TavroEmployeeIdService } from './tavro-employee-id.service';

/** One person: the user, or somebody whom the user may see. */
@Component({
  selector: 'pxa-person-hub-page',
  imports: [AvatarPhotoUploadWrapperComponent, PeopleComponentsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.people.profile' | transloco" [actions]="actions()" />
    <pxa-hub (doRefresh)="refresh($event)">
      @if (shownPerson(); as person) {
        <div hubFact>
          <header>
            <pxa-avatar-photo-upload-wrapper [employee]="person">
              <pxa-person-avatar size="xl" [employee]="person" />
            </pxa-avatar-photo-upload-wrapper>
            <h2>{{ person.fullName }}</h2>
            @if (person.jobTitle) {
              <p>{{ person.jobTitle }}</p>
            }
            @if (isTerminated()) {
              <p>
                {{ 'pellix.Terminated' | transloco }}
                {{ person.terminationInfo?.terminationDate | pxaDate: 'longDate' }}
              </p>
            }
          </header>
          <!-- until it is known, nobody can say which rows were seen -->
          @if (!viewMode()) {
            <pxa-list-spinner rows="3" wrapInCard />
          } @else if (viewMode() === managerMode) {
            <pxa-person-hub isForManager [employeeId]="person.id" [tavroEmpId]="tavroEmpId()" />
          } @else {
            <pxa-person-hub [employeeId]="person.id" />
          }
        </div>
      }
      @if (cannotShow()) {
        <pxa-can-view-employee [id]="id" />
      } @else if (employeeData(); as person) {
        <pxa-profile [id]="person.id" />
      } @else {
        <pxa-list-spinner rows="6" />
      }
    </pxa-hub>
  `,
  styles: `
    header {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
      text-align: center;
    }
    h2 {
      margin: var(--orvo_sys_space_m) 0 0;
      font: var(--orvo_sys_type_title);
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class PersonHubPage {
  private readonly store = inject(Store);
  private readonly completion = inject(RefreshCompletion);
  /**
   * Read once from the snapshot and empty when the route has no such parameter. The fields below
   * are built from it as they are initialized, so it has to stand above them, and they keep to
   * this person as long as the page lives.
   */
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  protected readonly managerMode = PersonHubViewMode.MANAGER;

  /**
   * Falsy until the store holds the person; the lower part of the template shows a spinner for
   * that time.
   */
  protected readonly employeeData = this.store.selectSignal(selectEmployee(this.id));
  protected readonly cannotShow = this.store.selectSignal(selectWhyHidden(this.id));
  /**
   * A reason to hide the person wins over data that the store may still hold, so the header and
   * its rows go away together with the profile.
   */
  protected readonly shownPerson = computed(() => (this.cannotShow() ? undefined : this.employeeData()));
  /**
   * False also while no person is loaded, since undefined equals no status. The cast lets the enum
   * member be compared with a plain string.
   */
  protected readonly isTerminated = computed(
    () => this.employeeData()?.employmentStatus === (EmploymentStatus.TERMINATED as string),
  );
  /**
   * viewMode asks this service again only when the presence of data flips, because a computed
   * boolean passes on nothing but changes. A reload that merely replaces the person's data doesn't
   * ask anew, and switchMap drops an answer that is overtaken.
   */
  private readonly people = inject(PXEmployeeService);
  /** What was found out while nothing could be loaded isn't the last word. */
  protected readonly viewMode = toSignal(
    toObservable(computed(() => !!this.employeeData())).pipe(
      switchMap(() => this.people.getPersonHubViewMode(this.id)),
    ),
  );

  /**
   * Both signals below subscribe to this on their own. If another whole id comes, switchMap leaves
   * the request for the earlier one.
   */
  private readonly wholeId$ = inject(PersonRights).wholeId(this.id);
  private readonly tavroIds = inject(TavroEmployeeIdService);
  private readonly personActions = inject(PersonActionsService);
  /**
   * Undefined until the first answer, then null when no number was found. Only the manager's rows
   * get it.
   */
  protected readonly tavroEmpId = toSignal(this.wholeId$.pipe(switchMap((id) => this.tavroIds.find(id))));
  private readonly offered = toSignal(this.wholeId$.pipe(switchMap((id) => this.personActions.getActions(id))));
  /**
   * The app bar gets an empty list both before the actions have come and while the person can't be
   * shown, even if some were already offered.
   */
  protected readonly actions = computed(() => (this.cannotShow() ? [] : (this.offered() ?? [])));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.profile');
    // Has to be called from the constructor: inject, toSignal and afterEveryRender need the
    // injection context.
    this.showWantedRow();
  }

  /** All sections load what they show when the hub is opened, unless they have it from today. */
  protected refresh(event: RefresherEvent): void {
    this.store.dispatch(personPageActions.refreshRequested({ payload: { id: this.id } }));
    // The managers are asked for by the id in the loaded data, not by the route's, so this load is
    // left out while nobody is loaded.
    const id = this.employeeData()?.id;
    if (id) this.store.dispatch(employeeActions.loadManagers({ payload: { id } }));
    // who is known is loaded by the whole id, and the refresh ends with the answer for the id that it names
    const asked = this.store.selectSignal(selectWholeId(this.id))() ?? this.id;
    // The failure is named beside the success, so that a load that goes wrong can end the refresh
    // too.
    this.completion.run(event, personPageActions.navigatedToPersonHub({ payload: { id: asked } }), {
      success: [employeeActions.loadEmployeeSuccess],
      failure: [employeeActions.loadEmployeeFail],
    });
  }

  /** The search opens a person at one of the rows, which may take a while to come. */
  private showWantedRow(): void {
    const wanted = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('searchKeyword'))));
    // The last row that was scrolled to. Without it every later render would pull the user back to
    // that row; another keyword in the query is still followed.
    let shown: string | null | undefined;
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Runs after each render of the application, not just of this page, so it leaves early when
    // there is nothing to do. The read phase comes after the writes, when the layout can be
    // measured.
    afterEveryRender({
      read: () => {
        const id = wanted();
        if (!id || id === shown) return;
        // covered pages stay in the document, and may hold the same row
        const row = page.querySelector(`#${CSS.escape(id)}`);
        // A row without boxes isn't laid out, as in a hidden page, and can't be scrolled to.
        // Leaving before shown is set keeps the wish open for the next render.
        if (!row?.getClientRects().length) return;
        shown = id;
        row.scrollIntoView({ block: 'center' });
      },
    });
  }
}
