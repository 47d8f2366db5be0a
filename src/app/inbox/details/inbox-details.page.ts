import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { map, take } from 'rxjs';
import { Changes } from '../../core/changes/changes.service';
import { InboxAction, InboxItemDetails } from '../../core/changes/inbox-item';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { ProfileNavigationService } from '../../core/employee-data/people/profile-navigation.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { IS_IN_DETAIL_PANE } from '../../ui-kit/split-view/split-view.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import {
  InboxDetailsPagePerformAction,
  InboxDetailsPageReload,
  InboxDetailsPageWfmCustomAction,
} from '../inbox.actions';
import { itemOfPage, nameByRequest } from '../item-of-page';
import { decidesOn } from '../item-slices';
import { InboxNothingChosenComponent } from '../nothing-chosen.component';
import { isOfWfm } from './inbox-action-texts';
import { InboxDetailComponent } from './inbox-detail.component';
import {
  selectInboxItemDetails,
  selectInboxItemDetailsError,
  selectInboxItemDetailsLoading,
} from './inbox-details.state';

const PRIMARY_CODES = ['APPRV', 'APPROVE', 'DENY'];

/** A request, and what the user can do about it. */
@Component({
  selector: 'inbox-details-page',
  imports: [InboxDetailComponent, InboxNothingChosenComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/inbox"
      [pageTitle]="selfHref() ? ('mobile.inbox.request' | transloco) : ''"
      [actions]="appBarActions()"
    />
    <ion-content class="lum-list">
      @if (selfHref()) {
        <pxa-inbox-detail
          [itemDetails]="item()"
          [isLoading]="loading()"
          [isError]="error()"
          (personClicked)="goToProfile($event)"
          (reload)="reload()"
        />
      } @else if (isInDetailPane) {
        <pxa-inbox-nothing-chosen />
      }
    </ion-content>
  `,
})
export class InboxDetailsPage {
  private readonly store = inject(Store);
  private readonly profiles = inject(ProfileNavigationService);
  private readonly myId$ = inject(MyselfDataService).getMyId();
  protected readonly isInDetailPane = inject(IS_IN_DETAIL_PANE, { optional: true }) ?? false;

  protected readonly selfHref = itemOfPage();
  private readonly key = computed(() => ({ selfHref: this.selfHref() ?? '' }));
  protected readonly item = computed(() => this.store.selectSignal(selectInboxItemDetails(this.key()))());
  protected readonly loading = computed(() => this.store.selectSignal(selectInboxItemDetailsLoading(this.key()))());
  protected readonly error = computed(() => this.store.selectSignal(selectInboxItemDetailsError(this.key()))());
  private readonly changes = inject(Changes);

  private readonly basePage = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('basePage'))),
  );
  private readonly flags = inject(FeatureFlagsService);
  private readonly editsOwnTimeOff = toSignal(this.flags.isOn(flag.WFM_MYSELF_TIME_OFF_EDIT));
  private readonly editsTeamTimeOff = toSignal(this.flags.isOn(flag.WFM_TEAM_TIME_OFF_EDIT));
  /** The workforce product's requests are decided from its own pages. */
  private readonly decidesWfm = computed(() =>
    this.basePage() === 'TeamTimeOff'
      ? !!this.editsTeamTimeOff()
      : this.basePage() === 'EmployeeTimeOff' && !!this.editsOwnTimeOff(),
  );

  protected readonly appBarActions = computed((): readonly PageAction[] => {
    const item = this.item();
    // one tap sends once
    const disabled = !!item && this.changes.isRunning(decidesOn(item))();
    return (item?.actions ?? [])
      .filter((action) => this.decidesWfm() || !isOfWfm(action))
      .map((action) => ({
        label: { value: action.name },
        isPrimary: PRIMARY_CODES.includes(action.code),
        disabled,
        handler: () => this.performAction(item!, action),
      }));
  });

  constructor() {
    nameByRequest(this.selfHref);
  }

  protected reload(): void {
    this.store.dispatch(InboxDetailsPageReload({ payload: this.key() }));
  }

  protected performAction(item: InboxItemDetails, action: InboxAction): void {
    const perform = action.custom && isOfWfm(action) ? InboxDetailsPageWfmCustomAction : InboxDetailsPagePerformAction;
    this.store.dispatch(perform({ payload: { item, action } }));
  }

  protected goToProfile(employeeId: string): void {
    this.myId$.pipe(take(1)).subscribe((myId) => this.profiles.navigateToProfileIfPermitted(myId, employeeId));
  }
}
