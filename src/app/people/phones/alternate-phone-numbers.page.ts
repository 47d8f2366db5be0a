import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { RequiredFlagsDirective } from '../../ui-kit/flags/flag.directives';
import { ListPlaceholderComponent } from '../../ui-kit/list/list-placeholder.component';
import { ListSpinnerComponent } from '../../ui-kit/list/list-spinner.component';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PeopleConstants } from '../people-constants';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { EmployeeProfileFacade } from '../profile/employee-profile.facade';
import { AlternatePhoneNumberModalService } from './alternate-phone-number-modal.service';
import { AlternatePhoneNumbersListItemsComponent } from './alternate-phone-numbers-list-items.component';
import { alternatePhoneRights } from './alternate-phone-rights';
import { distinctPhones, isAlternate } from './alternate-phones.model';

/** All alternate phone numbers of one employee. */
@Component({
  selector: 'pxa-alternate-phone-numbers-page',
  imports: [
    AlternatePhoneNumbersListItemsComponent,
    AppBarComponent,
    CanViewEmployeeComponent,
    IonContent,
    IonFab,
    IonFabButton,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    OrvoIcon,
    RequiredFlagsDirective,
    SmartPendingItemsBannerComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + (profile()?.id ?? eeid)"
      [employeeId]="eeid"
      [pageTitle]="'mobile.people.alternatePhoneNumbers.root' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="eeid">
        @if (rights.canView() === false) {
          <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
        } @else if (rights.canView() && profile()) {
          @let id = profile()!.id;
          <pxa-smart-pending-items-banner
            *pxaRequiredFlags="'INBOX_COUNTS_PELLIX'"
            [employeeId]="id"
            [jobCode]="jobCode"
          />
          @if (phones().length > 0) {
            <pxa-alternate-phone-numbers-list-items
              [altPhoneNumbers]="phones()"
              [canDeleteAltPhoneNumber]="!!rights.canDelete()"
              [canEditAltPhoneNumber]="!!rights.canEdit()"
              [eeid]="id"
            />
          } @else {
            <pxa-list-placeholder kind="empty">{{
              'mobile.people.alternatePhoneNumbers.noAltPhoneNumbers' | transloco
            }}</pxa-list-placeholder>
          }
        } @else {
          <pxa-list-spinner rows="4" />
        }
      </pxa-can-view-employee>
      @if (rights.canView() && rights.canAdd() && profile(); as person) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button
            color="secondary"
            [attr.aria-label]="'mobile.people.alternatePhoneNumbers.addAltPhoneNumber' | transloco"
            (click)="modals.addAlternatePhoneNumber(person.id)"
          >
            <orvo-icon name="add-sharp" aria-hidden="true" />
          </ion-fab-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
    }
    pxa-alternate-phone-numbers-list-items {
      display: block;
      margin-block: var(--orvo_sys_space_l) 5rem;
    }
  `,
})
export class AlternatePhoneNumbersPage {
  protected readonly modals = inject(AlternatePhoneNumberModalService);
  protected readonly eeid = inject(ActivatedRoute).snapshot.paramMap.get('eeid') ?? '';

  protected readonly jobCode = PeopleConstants.EEOtherPhone;
  protected readonly rights = alternatePhoneRights(signal(this.eeid));
  protected readonly profile = toSignal(inject(EmployeeProfileFacade).getProfile$(this.eeid));
  protected readonly phones = computed(() => distinctPhones((this.profile()?.phoneNumbers ?? []).filter(isAlternate)));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.alternatePhoneNumbers.root');
  }
}
