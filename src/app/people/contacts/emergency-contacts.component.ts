import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { combineLatest, map, switchMap, take } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { ProfileSectionIds, profileRowId } from '../../core/employee-data/people/profile-sections';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleConstants } from '../people-constants';
import { EMERGENCY_CONTACTS_PAGE, EMERGENCY_CONTACT_DETAILS_PAGE } from '../people.pages';
import { EmergencyContactView } from './emergency-contact.model';
import { emergencyContactActions } from './emergency-contacts.actions';
import { getEmergencyContactList, getEmergencyContactsSummary } from './emergency-contacts.state';

/** One row for each contact, which opens it. */
@Component({
  selector: 'pxa-emergency-contact-list-items',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (contact of emergencyContacts(); track contact.contactId) {
        <li>
          <button
            pxaRow
            type="button"
            data-automation="contact-item"
            (click)="goToEmergencyContact(eeid(), contact.contactId)"
          >
            @if (showIcons()) {
              <orvo-icon rowIcon aria-hidden="true" [name]="$first ? 'person-sharp' : ''" />
            }
            {{ contact.fullName }}
            <span rowLine>{{ contact.relationshipDescription }}</span>
          </button>
        </li>
      }
    </ul>
  `,
})
export class EmergencyContactListItemsComponent {
  private readonly navigation = inject(NavigationService);

  readonly emergencyContacts = input.required<readonly EmergencyContactView[]>();
  readonly eeid = input.required<string>();
  readonly showIcons = input(true);

  protected goToEmergencyContact(eeid: string, contactId: string): void {
    this.navigation.forward(EMERGENCY_CONTACT_DETAILS_PAGE, { params: { eeid, contactId } });
  }
}

/** On one's own profile: the first contacts, and the way to all of them or to a new one. */
@Component({
  selector: 'pxa-emergency-contacts',
  imports: [EmergencyContactListItemsComponent, IonButton, SmartPendingItemsBannerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canViewEmergencyContacts()) {
      <pxa-section>
        <pxa-section-heading
          data-automation="emergency-contacts-label"
          [id]="headingId"
          [label]="'mobile.menu.emergencyContacts' | transloco"
          [actions]="viewAllAction()"
        />
        <div data-automation="emergency-contacts-summary-card">
          <pxa-smart-pending-items-banner
            *pxaRequiredFlags="viewPendingWorkflowRequestsFlag"
            [employeeId]="eeid()"
            [jobCode]="workflowJobCode"
          />
          @if (emergencyContactsSummary().length > 0) {
            <pxa-emergency-contact-list-items [eeid]="eeid()" [emergencyContacts]="emergencyContactsSummary()" />
          } @else if (list().error; as error) {
            <pxa-list-placeholder showRetry [error]="error" (retry)="load()" />
          } @else if (list().loaded) {
            <pxa-list-placeholder kind="empty">{{
              'mobile.profile.noEmergencyContacts' | transloco
            }}</pxa-list-placeholder>
          } @else {
            <pxa-list-spinner rows="2" wrapInCard />
          }
          @if (showAddContactButton()) {
            <div class="add">
              <ion-button
                fill="outline"
                shape="round"
                data-automation="add-emergency-contact-button"
                (click)="showEmergencyContactModal()"
                >{{ 'pellix.AddROEContact' | transloco }}</ion-button
              >
            </div>
          }
        </div>
      </pxa-section>
    }
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
    }
    .add {
      display: flex;
      justify-content: center;
      margin-top: var(--orvo_sys_space_s);
    }
  `,
})
export class EmergencyContactsComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly myself = inject(MyselfDataService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly defaultSummaryItemsCount = inject(ENVIRONMENT).defaultSummaryItemsCount;

  /** The whole id. */
  readonly eeid = input.required<string>();

  protected readonly headingId = profileRowId(ProfileSectionIds.PROFILE_EMERGENCY_CONTACTS);
  protected readonly workflowJobCode = PeopleConstants.Contacts;
  protected readonly viewPendingWorkflowRequestsFlag = flag.INBOX_COUNTS_PELLIX;

  protected readonly canViewEmergencyContacts = toSignal(
    toObservable(this.eeid).pipe(
      switchMap((id) =>
        combineLatest([this.flags.isOn(flag.CORE_MYSELF_EMERGENCY_CONTACTS_VIEW), this.myself.isMyself(id)]).pipe(
          take(1),
        ),
      ),
      map((answers) => answers.every(Boolean)),
    ),
  );
  private readonly mayCreate = toSignal(this.flags.isOn(flag.CORE_MYSELF_EMERGENCY_CONTACTS_CREATE));

  protected readonly list = computed(() => this.store.selectSignal(getEmergencyContactList({ eeid: this.eeid() }))());
  protected readonly emergencyContactsSummary = computed(() =>
    this.store.selectSignal(getEmergencyContactsSummary({ eeid: this.eeid(), count: this.defaultSummaryItemsCount }))(),
  );
  protected readonly showViewAllButton = computed(() => this.list().ids.length > this.defaultSummaryItemsCount);
  protected readonly showAddContactButton = computed(
    () => this.list().loaded && !this.showViewAllButton() && !!this.mayCreate(),
  );
  protected readonly viewAllAction = computed((): PageAction[] =>
    this.showViewAllButton()
      ? [{ label: { translationKey: 'pellix.ViewAll' }, isPrimary: true, handler: () => this.viewAll() }]
      : [],
  );

  protected load(): void {
    this.store.dispatch(emergencyContactActions.loadEmergencyContacts({ payload: { eeid: this.eeid() } }));
  }
  protected viewAll(): void {
    if (this.eeid()) this.navigation.forward(EMERGENCY_CONTACTS_PAGE, { params: { eeid: this.eeid() } });
  }
  protected showEmergencyContactModal(): void {
    this.store.dispatch(emergencyContactActions.openEmergencyContactModal({ payload: { employeeId: this.eeid() } }));
  }
}
