import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleConstants } from '../people-constants';
import { personOfPage } from '../person-of-page';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { CREATE_EMERGENCY_CONTACT } from './emergency-contact-rights';
import { emergencyContactActions } from './emergency-contacts.actions';
import { EmergencyContactListItemsComponent } from './emergency-contacts.component';
import { getAllEmergencyContacts, getEmergencyContactList } from './emergency-contacts.state';

/** Everybody to call for a person. */
@Component({
  selector: 'pxa-emergency-contacts-page',
  imports: [
    CanViewEmployeeComponent,
    EmergencyContactListItemsComponent,
    IonContent,
    SmartPendingItemsBannerComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + person.id"
      [employeeId]="person.id"
      [pageTitle]="'mobile.menu.emergencyContacts' | transloco"
      [actions]="actions()"
    />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="person.id">
        <pxa-smart-pending-items-banner
          *pxaRequiredFlags="viewPendingWorkflowRequestsFlag"
          [employeeId]="person.wholeId()"
          [jobCode]="workflowJobCode"
        />
        <pxa-infinite-list
          lblEmptyToken="mobile.profile.noEmergencyContacts"
          [items]="contacts()"
          [loading]="list().loading || (!list().loaded && !list().error)"
          [error]="list().error"
          (reload)="load()"
          (refreshData)="load()"
        >
          <pxa-emergency-contact-list-items [eeid]="person.wholeId() ?? person.id" [emergencyContacts]="contacts()" />
        </pxa-infinite-list>
      </pxa-can-view-employee>
    </ion-content>
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side) 0;
    }
  `,
})
export class EmergencyContactsPage {
  private readonly store = inject(Store);
  protected readonly person = personOfPage('eeid');

  protected readonly workflowJobCode = PeopleConstants.Contacts;
  protected readonly viewPendingWorkflowRequestsFlag = flag.INBOX_COUNTS_PELLIX;

  private readonly eeid = computed(() => ({ eeid: this.person.wholeId() ?? '' }));
  protected readonly list = computed(() => this.store.selectSignal(getEmergencyContactList(this.eeid()))());
  protected readonly contacts = computed(() => this.store.selectSignal(getAllEmergencyContacts(this.eeid()))());

  private readonly mayCreate = toSignal(inject(PersonRights).has(this.person.id, CREATE_EMERGENCY_CONTACT));
  protected readonly actions = computed((): PageAction[] =>
    this.mayCreate()
      ? [
          {
            label: { translationKey: 'pellix.Add' },
            description: { translationKey: 'mobile.people.emergencyContacts.add' },
            isPrimary: true,
            handler: () => this.add(),
          },
        ]
      : [],
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.menu.emergencyContacts');
  }

  protected load(): void {
    this.store.dispatch(emergencyContactActions.loadEmergencyContacts({ payload: this.eeid() }));
  }
  private add(): void {
    const employeeId = this.person.wholeId();
    if (employeeId) {
      this.store.dispatch(emergencyContactActions.openEmergencyContactModal({ payload: { employeeId } }));
    }
  }
}
