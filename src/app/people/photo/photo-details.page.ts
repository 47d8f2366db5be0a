import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { BehaviorSubject, combineLatest, filter, map, of, startWith, switchMap } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PendingInboxItemsService } from '../../core/changes/pending-inbox-items.service';
import { selectEmployee } from '../../core/employee-data/employee-data.selectors';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { AnalyticsAgentService } from '../../platform';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { MoreActions } from '../../ui-kit/popover/more-actions.service';
import { FileSelectComponent } from '../../ui-kit/file-choice/file-select.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleConstants } from '../people-constants';
import { personOfPage } from '../person-of-page';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { EmployeePhotoFlowService } from './employee-photo-flow.service';
import { PhotoRightsService } from './photo-rights';
import { EmployeePhotoAnalyticsEvents as events } from './photo.model';

/** One person's photo, large. */
@Component({
  selector: 'pxa-photo-details-page',
  imports: [
    CanViewEmployeeComponent,
    FileSelectComponent,
    IonButton,
    IonContent,
    SmartPendingItemsBannerComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar [defaultHref]="'/person/' + person.id" [pageTitle]="'mobile.people.photo.title' | transloco">
      <p>{{ employee()?.fullName }}</p>
    </pxa-app-bar>
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="person.id">
        <pxa-smart-pending-items-banner
          *pxaRequiredFlags="viewPendingWorkflowRequestsFlag"
          [employeeId]="person.wholeId()"
          [jobCode]="jobCode"
          (click)="handlePendingItemsClicked()"
        />
        @if (employee(); as shown) {
          @if (photo(); as address) {
            <pxa-icon-photo
              role="img"
              [photo]="address"
              [attr.aria-label]="'mobile.people.photoAvatar.accessibility.noIndicator' | transloco"
            />
          } @else if (photo() === undefined) {
            <pxa-list-spinner rows="2" />
          } @else if (displayErrorBanner()) {
            <pxa-list-placeholder kind="unknown" showRetry (retry)="again$.next()" />
          } @else {
            <pxa-list-placeholder kind="empty">{{ 'mobile.people.photo.none' | transloco }}</pxa-list-placeholder>
          }
          @if (actions().length > 0) {
            <div class="edit">
              <ion-button fill="outline" shape="round" data-automation="edit-photo" (click)="showActions($event)">{{
                (shown.photoId ? 'mobile.people.photoAvatar.accessibility.edit' : 'mobile.people.photo.choose')
                  | transloco
              }}</ion-button>
            </div>
          }
          <pxa-file-select [types]="flow.fileTypes" (validFileSelected)="handleValidFileSelected($event)" />
        } @else {
          <pxa-list-spinner rows="2" />
        }
      </pxa-can-view-employee>
    </ion-content>
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
    }
    .edit {
      display: flex;
      justify-content: center;
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
    }
    pxa-icon-photo {
      max-width: calc(100% - 2 * var(--orvo_sys_page_side));
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class EmployeePhotoDetailPage {
  protected readonly flow = inject(EmployeePhotoFlowService);
  private readonly more = inject(MoreActions);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly people = inject(PXEmployeeService);
  private readonly pending = inject(PendingInboxItemsService);
  protected readonly person = personOfPage();
  private readonly fileSelect = viewChild(FileSelectComponent);

  protected readonly jobCode = PeopleConstants.Picture;
  protected readonly viewPendingWorkflowRequestsFlag = flag.INBOX_COUNTS_PELLIX;

  private readonly employee$ = inject(Store).select(selectEmployee(this.person.id));
  protected readonly employee = toSignal(this.employee$);
  protected readonly again$ = new BehaviorSubject<void>(undefined);
  /** Undefined while it is on its way, null when there is none. */
  protected readonly photo = toSignal(
    combineLatest([this.employee$, this.again$]).pipe(
      map(([employee]) => employee),
      filter((employee) => employee !== undefined),
      switchMap(({ id, photoId, photoUrl }) =>
        photoUrl || !photoId
          ? of(photoUrl ?? null)
          : this.people.getEmployeePhoto(id, photoId).pipe(startWith(undefined)),
      ),
    ),
  );
  private readonly showsPhotos = toSignal(inject(FeatureFlagsService).isOn(flag.CORE_EMPLOYEE_PHOTO));
  /** The record names a photo, which didn't come. */
  protected readonly displayErrorBanner = computed(
    () => !!this.showsPhotos() && !!this.employee()?.photoId && this.photo() === null,
  );
  private readonly rights = toSignal(inject(PhotoRightsService).of(this.person.id));
  private readonly pendingCount = toSignal(
    inject(PersonRights)
      .wholeId(this.person.id)
      .pipe(
        switchMap((id) => this.pending.getPendingInboxItemsCountById(id, PeopleConstants.Picture)),
        map((count) => count ?? 0),
      ),
    { initialValue: 0 },
  );

  protected readonly actions = computed((): readonly PageAction[] => {
    const [employee, rights] = [this.employee(), this.rights()];
    if (!employee || !rights || this.pendingCount() > 0) return [];
    return this.flow.actionsFor(employee, rights, () => this.fileSelect()?.openDialog(), { isOnDetailPage: true });
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.photo.title');
  }

  protected showActions(event: Event): void {
    this.analytics.track(events.EmployeePhotoDetailEditButtonClicked);
    void this.more.showActionsPopover(this.actions(), event);
  }
  protected handlePendingItemsClicked(): void {
    this.analytics.track(events.EmployeePhotoDetailPendingPhotosClicked(this.pendingCount()));
  }
  protected handleValidFileSelected(file: File): void {
    const employee = this.employee();
    if (employee) void this.flow.confirm(employee, file);
  }
}
